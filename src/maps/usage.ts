// Usage events and the switch of the unified map belong to the shell, which lies above the maps: it hands them in.

type Usage = {
  track(name: string, properties: Record<string, unknown>): void;
  isUnifiedOn(): boolean;
};

let usage: Usage | null = null;

export const setMapUsage = (given: Usage): void => void (usage = given);

export const track: Usage['track'] = (name, properties) => usage?.track(name, properties);
export const isUnifiedOn = (): boolean => usage?.isUnifiedOn() ?? false;
