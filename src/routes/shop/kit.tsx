export { ShopKitScreen as default } from '@/shop/parts/ShopKitScreen';
