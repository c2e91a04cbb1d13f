/*
 * Walks the parts shop by opening each screen at an address that already carries its choice of
 * model, part or search. Most walks need a single step, because the address does the work of the
 * earlier screens.
 */
import { openRoutes } from '../openRoutes';

/**
 * One model serves as a path segment, as model and as m, since the screens name the parameter
 * differently. Texts such as 'Болт M5 × 16' depend on what the catalogue holds for it.
 */
const MODEL = 'ktm-2022-300-exc-eu';

openRoutes({
  '/shop/kit': {
    url: `/shop/kit?model=${MODEL}&kinds=oil_filter,air_filter`,
    steps: [{ press: 'Купить в Колено' }],
  },
  '/shop/model/[slug]': {
    url: `/shop/model/${MODEL}`,
    steps: [{ press: 'Аксессуары модели' }, { see: 'Привод' }],
  },
  '/shop/part/[no]': { url: `/shop/part/77338005100?m=${MODEL}`, steps: [{ see: 'АНАЛОГИ' }] },
  '/shop/unit': { url: `/shop/unit?model=${MODEL}&code=38`, steps: [{ press: 'Позиция 4: Болт M5 × 16' }] },
  '/shop/pick': { url: '/shop/pick?moto=104&brand=ktm&year=2022', as: 2, steps: [{ see: '300 EXC 2022' }] },
  '/shop/product/[slug]': {
    url: `/shop/product/sprocket-50?m=${MODEL}`,
    steps: [{ see: 'Подходит к вашей технике' }],
  },
  '/shop/products': {
    url: '/shop/products?grp=gear',
    steps: [{ press: 'В наличии' }, { see: 'Шлем кроссовый «Хребет»' }],
  },
  '/shop/search': { url: '/shop/search?q=ktm', steps: [{ see: 'МОДЕЛИ' }] },
});
