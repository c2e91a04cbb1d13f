/**
 * The phone's engine remembers the offset of its time zone, also when it has come into another one. A day whose offset it
 * has not remembered makes it look at the zone. Of twenty, some are new to it.
 */
export function lookAnew(): void {
  for (let i = 0; i < 20; i++) new Date(Date.UTC(2100, 0, Math.random() * 1e6)).getTimezoneOffset();
}
