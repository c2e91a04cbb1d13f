export { ShopProducts as default } from '@/shop/products/ShopProducts';
