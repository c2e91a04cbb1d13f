export { ShopUnit as default } from '@/shop/parts/ShopUnit';
