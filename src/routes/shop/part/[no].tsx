export { ShopPart as default } from '@/shop/parts/ShopPart';
