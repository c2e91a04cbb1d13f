import { type NewRecordingMeta, type TrackPoint } from '../records';

// A ride for tests: a point every second, eleven metres apart, northwards from Miass.

export const START = Date.UTC(2025, 5, 14, 6);

export const ridden = (count: number, from = 0): TrackPoint[] =>
  Array.from({ length: count }, (_, i) => {
    const lat = Math.round((55 + (from + i) / 10_000) * 1e6) / 1e6;
    const t = new Date(START + (from + i) * 1000).toISOString();
    return { lat, lng: 60.1, t, ele: 320, rlat: lat, rlng: 60.1, acc: 5, speedKmh: 40, heading: 0 };
  });

export const newMeta = (id: string, change: Partial<NewRecordingMeta> = {}): NewRecordingMeta => ({
  id,
  target: { kind: 'ride', eventId: null, transmit: true },
  startTs: START,
  owner: '1',
  ...change,
});
