/** Told of each sound answer, with the number of its request. A public Wi-Fi's page is none. */
type Listener = (request: number) => void;

const listeners = new Set<Listener>();
let sent = 0;

export const countRequest = (): number => ++sent;

/** How many requests have been made: the answers to these say nothing of the network as it is now. */
export const requestsMade = (): number => sent;

export const noteAnswer = (request: number): void => listeners.forEach((listener) => listener(request));

export const onAnswer = (listener: Listener): void => void listeners.add(listener);
