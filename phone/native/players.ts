import { cached, idle, permission } from '../phone';

// Methods stand on the prototypes: the packages wrap them there.

const SECONDS = 8;

class Player extends globalThis.expo.SharedObject<any> {
  playing = false;
  currentTime = 0;
  duration = SECONDS;
  playbackRate = 1;
  volume = 1;
  muted = false;
  loop = false;
  play() {
    this.playing = true;
    this.changed();
  }
  pause() {
    this.playing = false;
    this.changed();
  }
  replace() {}
  changed() {}
}

class VideoPlayer extends Player {
  status = 'readyToPlay';
  bufferedPosition = SECONDS;
  changed() {
    void Promise.resolve().then(() => this.emit('playingChange', { isPlaying: this.playing }));
  }
  async replaceAsync() {}
  seekBy() {}
  replay() {}
  async generateThumbnailsAsync() {
    return [Object.assign(new globalThis.expo.SharedRef(), { width: 640, height: 360 })];
  }
}

let made = 0;

class AudioPlayer extends Player {
  id = String(++made);
  isLoaded = true;
  get currentStatus() {
    const { id, playing, currentTime, duration, playbackRate, isLoaded } = this;
    return { id, playing, currentTime, duration, playbackRate, isLoaded, didJustFinish: false, error: null };
  }
  changed() {
    void Promise.resolve().then(() => this.emit('playbackStatusUpdate', this.currentStatus));
  }
  async seekTo(seconds: number) {
    this.currentTime = seconds;
  }
  setPlaybackRate(rate: number) {
    this.playbackRate = rate;
  }
  remove() {}
}

class AudioRecorder extends globalThis.expo.SharedObject {
  id = String(++made);
  uri: string | null = null;
  isRecording = false;
  since = 0;
  async prepareToRecordAsync() {
    this.uri = cached('voice.m4a');
  }
  record() {
    this.isRecording = true;
    this.since = Date.now();
  }
  pause() {}
  async stop() {
    this.isRecording = false;
    return this.getStatus();
  }
  getStatus() {
    const { isRecording, uri, since } = this;
    return {
      canRecord: true,
      isRecording,
      durationMillis: since && Date.now() - since,
      metering: -30,
      url: uri,
    };
  }
}

export const expoModules = {
  ExpoVideo: {
    VideoPlayer,
    VideoThumbnail: class {},
    ...idle('setVideoCacheSizeAsync', 'clearVideoCacheAsync'),
  },
  ExpoAudio: {
    AudioPlayer,
    AudioRecorder,
    getRecordingPermissionsAsync: permission('microphone'),
    requestRecordingPermissionsAsync: permission('microphone'),
    ...idle('setAudioModeAsync', 'setIsAudioActiveAsync'),
  },
};
