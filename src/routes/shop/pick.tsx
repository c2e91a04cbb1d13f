export { ShopPick as default } from '@/shop/pick/ShopPick';
