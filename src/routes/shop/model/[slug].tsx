export { ShopModel as default } from '@/shop/parts/ShopModel';
