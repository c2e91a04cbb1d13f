export { ShopSearch as default } from '@/shop/search/ShopSearch';
