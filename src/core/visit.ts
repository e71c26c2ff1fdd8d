/** The time that a screen is on show. What arrives after it is over belongs to nobody. */
export interface Visit {
  readonly current: boolean;
}

let newest: Visit = { current: true };

/** Whose screen is asking now. */
export const currentVisit = (): Visit => newest;

/** Starts a visit. A modal's leads back to the one of the page below it. */
export function beginVisit(): { visit: Visit; end: () => void } {
  const before = newest;
  const visit = { current: true };
  newest = visit;
  return {
    visit,
    end() {
      visit.current = false;
      if (newest === visit && before.current) newest = before;
    },
  };
}
