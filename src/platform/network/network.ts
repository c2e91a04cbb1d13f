import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

// Either answer will do: a captive portal or a VPN can make the phone doubt a network that works.
const isUsable = ({ isConnected, isInternetReachable }: NetworkState) =>
  isConnected === true || isInternetReachable === true;

/** Whether the phone has a network now. It says nothing about the server. */
export const isOnline = async (): Promise<boolean> => isUsable(await getNetworkStateAsync());

/** Told at every change of the network. Returns the function that ends it. */
export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const subscription = addNetworkStateListener((state) => listener(isUsable(state)));
  return () => subscription.remove();
}
