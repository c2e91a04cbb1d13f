export { ShopProduct as default } from '@/shop/products/ShopProduct';
