import { permission } from '../phone';

// Two riders of the cast, and somebody who has no account.
const BOOK = [
  ['Марина Белова', '+7 900 000-00-02'],
  ['Глеб Костин', '8 (900) 000-00-23'],
  ['Шиномонтаж', '+7 351 700-11-22'],
].map(([name, number], i) => ({ id: String(i + 1), name, number }));

const permissions = {
  getPermissionsAsync: permission('contacts'),
  requestPermissionsAsync: permission('contacts'),
};

export const expoModules = {
  ExpoContacts: {
    ...permissions,
    getContactsAsync: async () => ({
      data: BOOK.map(({ id, name, number }) => ({ id, name, phoneNumbers: [{ number }] })),
      hasNextPage: false,
    }),
  },
  ExpoContactsNext: {
    ...permissions,
    Contact: class {
      static getAllDetails = async () =>
        BOOK.map(({ id, name, number }) => ({ id, fullName: name, phones: [{ id, number }] }));
    },
  },
};
