import { GarageList } from './GarageList';

/** The garage as a pane of another tab. It brings its own scrolling, with the room for the dock. */
export const GaragePane = () => <GarageList />;
