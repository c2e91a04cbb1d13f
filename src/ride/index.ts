export { RideScreen, RideScreenCore } from './RideScreen';
