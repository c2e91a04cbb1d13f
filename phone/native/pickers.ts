import { agreeable, cached, idle, permission } from '../phone';

const PICTURE = { width: 1600, height: 1200 };

async function pick({ mediaTypes }: { mediaTypes?: string[] }) {
  const asset =
    mediaTypes?.join() === 'videos'
      ? { uri: cached('picked.mp4'), type: 'video', mimeType: 'video/mp4', duration: 8000 }
      : { uri: cached('picked.jpg'), type: 'image', mimeType: 'image/jpeg' };
  return {
    canceled: false,
    assets: [{ ...PICTURE, ...asset, fileName: asset.uri.split('/').at(-1), fileSize: 10 }],
  };
}

class Picture extends globalThis.expo.SharedRef {
  width = PICTURE.width;
  height = PICTURE.height;
  saveAsync = async () => ({ ...PICTURE, uri: cached('prepared.jpg') });
}

class Manipulation extends globalThis.expo.SharedObject {
  resize = () => this;
  rotate = () => this;
  flip = () => this;
  crop = () => this;
  reset = () => this;
  renderAsync = async () => new Picture();
}

const photoPicker = {
  getPermissionsAsync: permission('media'),
  requestPermissionsAsync: permission('media'),
};

export const expoModules = {
  ExponentImagePicker: {
    getCameraPermissionsAsync: permission('camera'),
    requestCameraPermissionsAsync: permission('camera'),
    getMediaLibraryPermissionsAsync: permission('media'),
    requestMediaLibraryPermissionsAsync: permission('media'),
    launchCameraAsync: pick,
    launchImageLibraryAsync: pick,
    getPendingResultAsync: async () => null,
  },
  ExpoDocumentPicker: {
    getDocumentAsync: async () => ({
      canceled: false,
      assets: [{ uri: cached('picked.pdf'), name: 'Страховка.pdf', mimeType: 'application/pdf', size: 10 }],
    }),
  },
  ExpoImageManipulator: { Context: Manipulation, Image: Picture, manipulate: () => new Manipulation() },
  ExpoMediaLibrary: {
    ...photoPicker,
    ...idle('saveToLibraryAsync', 'createAssetAsync'),
    MediaType: {},
    SortBy: {},
  },
  ExpoMediaLibraryNext: {
    ...photoPicker,
    Asset: class {
      static create = async () => ({ id: '1' });
    },
    Album: class {},
    Query: class {},
  },
  ExpoCamera: {
    getCameraPermissionsAsync: permission('camera'),
    requestCameraPermissionsAsync: permission('camera'),
    getMicrophonePermissionsAsync: permission('microphone'),
    requestMicrophonePermissionsAsync: permission('microphone'),
    scanFromURLAsync: async () => [],
  },
};

export const turboModules = {
  RNViewShot: agreeable({ captureRef: async () => cached('shot.png') }),
  VideoTrim: agreeable(),
  Compressor: agreeable({ compress: async () => cached('compressed.mp4') }),
};
