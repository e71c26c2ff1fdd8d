/*
 * Hands events to `window.dataLayer`, with the company data under a different key in each of the
 * two shapes; if the page has no `dataLayer`, nothing is pushed.
 */
import type { Id } from '../company';
import type { CompanyEventData, CompanyProperties, EventProperties } from './eventData';

export function pushCompanyEvent(event: string, idCompany: Id, company: CompanyEventData): void {
  window.dataLayer?.push({ event, idCompany, company });
}

export function pushAnalyticsEvent(
  event: string,
  companyProperties: CompanyProperties | null,
  eventProperties: EventProperties,
): void {
  console.warn('eventTrigered', event, companyProperties, eventProperties);
  window.dataLayer?.push({ event, companyProperties, eventProperties });
}
