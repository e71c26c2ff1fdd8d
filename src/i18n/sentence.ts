import { ucfirst } from '@/core/filters/text';

/** Joins the texts of one message. Some texts bring a blank of their own, some are empty. */
export function sentence(...parts: (string | number | null | undefined)[]): string {
  const texts = parts.map((part) => String(part ?? '').trim());
  return ucfirst(texts.filter(Boolean).join(' '));
}
