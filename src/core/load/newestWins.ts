/**
 * Puts late answers in their place. Each load takes a ticket when it begins; its answer counts only while nothing
 * newer has been shown.
 */
export function newestWins() {
  let asked = 0;
  let shown = 0;
  return {
    ticket(): () => boolean {
      const mine = ++asked;
      return () => {
        if (mine < shown) return false;
        shown = mine;
        return true;
      };
    },
    /** Everything asked for until now is out of date: another key, or the screen is gone. */
    forget() {
      shown = ++asked;
    },
  };
}
