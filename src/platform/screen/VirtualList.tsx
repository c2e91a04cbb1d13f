export { LegendList as VirtualList } from '@legendapp/list/react-native';
