import { agreeable } from '../phone';

const MODULES = ['Log', 'Network', 'Location', 'StaticMap', 'Images', 'MapView', 'VectorSource', 'Camera'];

export const turboModules = {
  ...Object.fromEntries(MODULES.map((name) => [`MLRN${name}Module`, agreeable()])),
  MLRNGeoJSONSourceModule: agreeable(),
  MLRNTransformRequestModule: agreeable(),
  MLRNOfflineModule: agreeable({ getPacks: async () => [] }),
};
