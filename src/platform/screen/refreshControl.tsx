// A .tsx like its twin: the bundler takes a .ts first, whatever the platform.
export { RefreshControl } from 'react-native';
