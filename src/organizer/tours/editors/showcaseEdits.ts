import { listOf } from '@/core/api/record';
import { type TourShowcase } from '@/events/records/tour';

import { randomKey, type RoomOption, type TourEdits } from './form';

// Each of these is applied to the form as it is then: an upload ends long after its press.

type Change = (form: TourEdits) => Partial<TourEdits>;

export const withInfo =
  (fields: TourShowcase): Change =>
  ({ info }) => ({ info: { ...info, ...fields } });

export const withStay =
  (fields: TourShowcase['stay']): Change =>
  (form) =>
    withInfo({ stay: { ...form.info.stay, ...fields } })(form);

export const highlightsOf = ({ info }: TourEdits) =>
  [0, 1, 2].map((i) => ({ title: '', text: '', ...listOf(info.highlights)[i] }));

export const withHighlight =
  (at: number, fields: { title?: string; text?: string }): Change =>
  (form) =>
    withInfo({ highlights: highlightsOf(form).map((one, i) => (i === at ? { ...one, ...fields } : one)) })(
      form,
    );

/** Nothing, when the option has been deleted meanwhile. */
export const withOption =
  (id: string, fields: RoomOption): Change =>
  ({ options }) => ({ options: options.map((one) => (one.id === id ? { ...one, ...fields } : one)) });

export const withNewOption: Change = ({ options }) => ({
  options: [...options, { id: randomKey(), title: '', text: '', price: '' }],
});

export const withoutOption =
  (id: string): Change =>
  ({ options }) => ({ options: options.filter((one) => one.id !== id) });
