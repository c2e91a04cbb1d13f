/*
 * Drives the chat's record button from hold to playback by calling the handlers on the drawn
 * views' props, as no finger or camera is there to do it. Each test signs in and opens the chat
 * before it records, and hands its steps to walk in the order a person would take.
 */
import { screen } from '@testing-library/react-native';

import { CHAT } from '@server/world/chats';

import { kill, launch, onThePhone, signInAs } from './app';
import { cached, phone } from './phone';
import { type Step, walk } from './steps';

const server = onThePhone();

const viewWith = (has: (props: any) => unknown) =>
  screen.UNSAFE_root.findAll(({ props }) => !!has(props))[0]!;

/** What the record button's hold hears from the display thread. */
const finger =
  (callback: 'onStart' | 'onUpdate' | 'onFinalize', translationY = 0): Step =>
  () => {
    // A view without such a gesture gives undefined here, so viewWith passes over it.
    const holdOf = (props: any) =>
      props.gesture?.toGestureArray().find((g: any) => g.config.activateAfterLongPress === 200);
    holdOf(viewWith(holdOf).props).handlers[callback]({ translationX: 0, translationY });
  };

function cameraOpens() {
  const { instance: camera, props } = viewWith((props) => props.videoBitrate);
  // The recording lasts until the app calls stopRecording, which resolves it with the clip. Both
  // are replaced before onCameraReady, so that a recording begun by that call meets them.
  camera.recordAsync = () =>
    new Promise((end) => (camera.stopRecording = () => end({ uri: cached('clip.mp4') })));
  props.onCameraReady();
}

async function openChat() {
  signInAs(server(), 1);
  await launch(`/chat/${CHAT.direct}`);
  await walk({ wait: 2000 });
}

test('a voice message is held, released and heard', async () => {
  await openChat();
  await walk(finger('onStart'), { see: '0:02' }, finger('onFinalize'), {
    see: 'Вы: вложение. Отправлено',
  });
  await walk({ wait: 2000 }, { press: /^Голосовое сообщение, 0:0[23]\. Слушать$/ }, { see: 'Пауза' });
});

test('a screen reader’s double tap begins a voice message, and the next one sends it', async () => {
  await openChat();
  await walk({ activate: 'Голосовое сообщение' }, { see: '0:02' }, { activate: 'Отправить запись' });
  await walk({ wait: 2000 }, { see: /^Голосовое сообщение, 0:0[23]\. Слушать$/ });
  const { accessibilityActions, onAccessibilityAction } = screen.getByLabelText('Голосовое сообщение').props;
  expect(accessibilityActions).toContainEqual({ name: 'switch', label: 'Записывать видеосообщения' });
  await walk(() => onAccessibilityAction({ nativeEvent: { actionName: 'switch' } }), {
    see: 'Видеосообщение',
  });
});

test('without the microphone a voice is refused, and a round video is silent', async () => {
  phone.refused.add('microphone');
  await openChat();
  await walk(finger('onStart'), finger('onFinalize'), { see: 'Нужен доступ к микрофону' });

  // kill leaves phone.refused as it is, so the microphone stays refused for the second half.
  await kill();
  phone.secrets.set('chat_rec_mode', 'round');
  await openChat();
  // After the slide up by 90 the release must not end the recording: it still counts to 0:02 and
  // is sent by its button, where a voice message goes off on release.
  await walk(finger('onStart'), finger('onUpdate', -90), finger('onFinalize'), cameraOpens);
  await walk({ see: 'Без доступа к микрофону видео будет без звука' }, { see: '0:02' });
  await walk({ activate: 'Отправить запись' }, { wait: 2000 });
  await walk({ press: 'Включить видеосообщение со звуком' }, { see: 'Остановить видеосообщение' });
});
