import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  NetworkStateType,
} from 'expo-network';

// Either answer will do: a captive portal or a VPN can make the phone doubt a network that works.
const isUsable = ({ isConnected, isInternetReachable }: NetworkState) =>
  isConnected === true || isInternetReachable === true;

/** Whether the phone has a network now. It says nothing about the server. */
export const isOnline = async (): Promise<boolean> => isUsable(await getNetworkStateAsync());

/** Whether the phone believes that it reaches the internet; where it does not know, whether it is connected. */
export async function isReachable(): Promise<boolean> {
  const { isInternetReachable, isConnected } = await getNetworkStateAsync();
  return isInternetReachable ?? isConnected === true;
}

/** null when the phone does not tell. A browser never calls its network a Wi-Fi. */
export const isOnWifi = (): Promise<boolean | null> =>
  getNetworkStateAsync().then(
    ({ type }) => type === NetworkStateType.WIFI,
    () => null,
  );

/** Told at every change of the network. Returns the function that ends it. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const subscription = addNetworkStateListener((state) => listener(isUsable(state)));
  return () => subscription.remove();
}
