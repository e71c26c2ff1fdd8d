/** The time that a screen is on show. What arrives after it is over belongs to nobody. */
export interface ScreenVisit {
  readonly isActive: boolean;
}

let newest: ScreenVisit = { isActive: true };

/** Whose screen is asking now. */
export const currentVisit = (): ScreenVisit => newest;

/** Starts a visit. A modal's leads back to the one of the page below it. */
export function beginVisit(): { visit: ScreenVisit; end: () => void } {
  const before = newest;
  const visit = { isActive: true };
  newest = visit;
  return {
    visit,
    end() {
      visit.isActive = false;
      if (newest === visit && before.isActive) newest = before;
    },
  };
}
