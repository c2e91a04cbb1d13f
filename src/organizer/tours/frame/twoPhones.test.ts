import { createDesk } from './desk';

jest.mock('@/ui/sheets', () => ({ showError: jest.fn() }));

test('a save takes nothing back that a co-organiser has changed meanwhile', async () => {
  let server = { title: 'Тур', price: '28000' };
  const phone = () =>
    createDesk<typeof server, typeof server>({
      load: async () => ({ ...server }),
      formOf: (tour) => ({ ...tour }),
      newest: async () => ({ ...server }),
    });
  const [one, two] = [phone(), phone()];
  await Promise.all([one.load(), two.load()]);
  two.edit({ price: '61000' });
  await two.save(async (form) => void (server = form));
  one.edit({ title: 'Большой тур' });
  await one.save(async (form) => void (server = form));
  expect(server).toEqual({ title: 'Большой тур', price: '61000' });
});
