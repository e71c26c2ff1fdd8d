/** The time between entering and leaving a screen. Responses that arrive later are ignored. */
export interface ScreenVisit {
  readonly isActive: boolean;
}

let latestVisit: ScreenVisit = { isActive: true };

/** The visit to the screen that the user sees. */
export const currentVisit = (): ScreenVisit => latestVisit;

/** Starts a visit. When a modal closes, the visit to the page below it continues. */
export function beginVisit(): { visit: ScreenVisit; end: () => void } {
  const previousVisit = latestVisit;
  const visit = { isActive: true };
  latestVisit = visit;
  return {
    visit,
    end() {
      visit.isActive = false;
      if (latestVisit === visit && previousVisit.isActive) latestVisit = previousVisit;
    },
  };
}
