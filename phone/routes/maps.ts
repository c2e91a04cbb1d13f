import { openRoutes } from '../openRoutes';
import { DOCUMENTS, type Phone } from '../phone';

const KEY = 'g11z13_1364_647_1366_649';

function withPack(_: unknown, phone: Phone) {
  const meta = {
    eventId: KEY,
    key: KEY,
    bbox: [60, 55, 60.2, 55.2],
    maxzoom: 13,
    auto: true,
    hasSat: false,
    createdAt: Date.now(),
    sizes: { map: 2 ** 20 },
    style: { version: 8, sources: {}, layers: [] },
  };
  phone.files.set(`${DOCUMENTS}offline/${KEY}/meta.json`, Buffer.from(JSON.stringify(meta)));
}

openRoutes({
  '/offline-packs': {
    prepare: withPack,
    steps: [
      { press: 'Добавить спутник' },
      { see: /со спутником/ },
      { press: 'Убрать' },
      { see: 'Удалить район?' },
    ],
  },
  '/offline-map': { prepare: withPack, steps: [{ see: 'Офлайн-карта' }] },
});
