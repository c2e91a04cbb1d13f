export type HasGyroscope = () => Promise<boolean>;
