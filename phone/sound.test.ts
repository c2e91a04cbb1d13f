import { onThePhone, pass } from './app';
import { phone } from './phone';

onThePhone();

test('with the ringer off a voice message is heard, also when a cue comes, and a cue alone is not', async () => {
  const { playSound } = require('@/platform/sound/sounds') as typeof import('@/platform/sound/sounds');
  const { speech } = require('@/platform/sound/speech') as typeof import('@/platform/sound/speech');
  const { openVoice } =
    require('@/platform/sound/voicePlayer') as typeof import('@/platform/sound/voicePlayer');
  const setMode = jest.spyOn(phone.modules.ExpoAudio as any, 'setAudioModeAsync');
  const modeAfter = async (work: () => void) => {
    work();
    await pass(500);
    return setMode.mock.lastCall?.[0];
  };
  const quiet = { playsInSilentMode: false, interruptionMode: 'mixWithOthers' };
  const heard = { playsInSilentMode: true, interruptionMode: 'doNotMix' };
  const voice = openVoice('file:///voice.m4a', () => {});
  expect(await modeAfter(() => speech.say('Вы на маршруте'))).toBeUndefined(); // it does not go by this mode
  expect(await modeAfter(() => playSound('chat-in'))).toMatchObject(quiet);
  expect(await modeAfter(() => voice.play())).toMatchObject(heard);
  expect(await modeAfter(() => playSound('chat-out'))).toMatchObject(heard);
  expect(await modeAfter(() => voice.close())).toMatchObject(quiet);
});
