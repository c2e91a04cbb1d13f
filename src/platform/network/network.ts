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

/** A network that is connected but dead revives without the phone's noticing. */
const REVIVED_MS = 60_000;
/** What was on its way when the network came may still fail: its next try does not wait for so long. */
const SETTLED_MS = 15_000;

/**
 * Told at every change of the network, also of its signal, which changes all the time. Only one that `isNew` is a reason
 * to try again what has failed: another one, one that now reaches the internet, or the same, soon after that and then
 * once a minute. Returns the function that ends it.
 */
export function onNetworkChange(listener: (online: boolean, isNew: boolean) => void): () => void {
  let before: NetworkState = {};
  let nextAt = 0;
  const subscription = addNetworkStateListener((state) => {
    const now = performance.now();
    const reachesMore = state.isInternetReachable === true && !before.isInternetReachable;
    const isOther = state.type !== before.type || reachesMore;
    const isNew = isUsable(state) && (isOther || now >= nextAt);
    before = state;
    if (isNew) nextAt = now + (isOther ? SETTLED_MS : REVIVED_MS);
    listener(isUsable(state), isNew);
  });
  return () => subscription.remove();
}
