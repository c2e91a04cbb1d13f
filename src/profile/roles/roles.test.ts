import { type RoleApplication } from '../records';
import { applicationBody, missingIn, roleForm, roleNamed, statusNotice } from './roles';

test('only a role’s exact name chooses it', () => {
  expect(['GUIDE', 'guide', 'constructor'].map(roleNamed)).toEqual(['GUIDE', 'ORGANIZER', 'ORGANIZER']);
});

test.each([
  [{ status: 'rejected', rejectReason: 'нет стажа' }, 'Причина: нет стажа'],
  [{ status: 'rejected', rejectReason: '' }, 'Поправьте данные'],
  [{ status: 'approved', rejectReason: 'нет стажа' }, 'Создание событий этого типа открыто'],
  [{ status: 'escalated' }, 'Рассмотрение заявки'],
])('the application %j reads "%s"', (application, text) => {
  expect(statusNotice(application as RoleApplication).text).toContain(text);
});

test('the profile fills a first application only, and what is missing is asked for in order', () => {
  const profile = { name: 'Артём ', city: ' ', phone: '+79000000001' };
  expect(missingIn(roleForm({ orgName: 'Школа' }, profile))).toMatch(/^Не хватает данных/);
  const form = roleForm(null, profile);
  expect(missingIn({ ...form, experience: ' ' })).toMatch(/^Расскажите о себе/);
  expect(applicationBody('GUIDE', { ...form, experience: 'Таганай ' })).toEqual({
    role: 'GUIDE',
    orgName: 'Артём',
    city: null,
    contact: '+79000000001',
    experience: 'Таганай',
    agreement: true,
  });
});
