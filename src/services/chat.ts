import { shallowRef } from 'vue';
import { getUser } from '@/core/company';
import { reportOnly, tryLoad } from '@/core/failures';
import { getChatVisitorToken } from '@/core/session';
import { settings } from '@/core/settings';
import { openOutsidePage } from '@/device/outsidePages';

type VisitorToken = Awaited<ReturnType<typeof getChatVisitorToken>>;

/** The token by which the chat knows whoever is signed in. Nobody waits for it, and the chat opens without it, too. */
export function useVisitor() {
  const token = shallowRef<VisitorToken>();

  async function load(): Promise<void> {
    const email = getUser()?.email ?? '';
    const answer = await tryLoad(getChatVisitorToken(email), { ...reportOnly, session: 'stay' });
    if (answer && email === getUser()?.email) token.value = answer;
  }

  return { token, load };
}

/** Chats on a page of its own. With a token, an advisor sees at once who is there. */
export async function openChatPage(visitor?: VisitorToken): Promise<void> {
  const { email, id, name } = getUser() ?? {};
  const fields = visitor
    ? { email, id, name, token: visitor.token, tokenExpiration: visitor.tokenExpiration }
    : {};
  const query = Object.entries(fields).map(
    ([key, value]) => `${key}=${encodeURIComponent(String(value ?? ''))}`,
  );
  await openOutsidePage([settings.chatPageUrl, query.join('&')].filter(Boolean).join('?'));
}

/**
 * Starts the chat widget's conversation over and tells the start page who is talking. False where the page has no
 * widget. It shows once it is told to load.
 */
export async function identifyVisitor(): Promise<boolean> {
  const chat = window.HubSpotConversations;
  if (!chat) return false;
  chat.widget.remove();
  chat.clear({ resetWidget: true });
  const { email = '', id, name } = getUser() ?? {};
  const hubspot = await getChatVisitorToken(email);
  // Somebody else may have signed in meanwhile.
  if (email !== getUser()?.email) return false;
  window.dataLayer?.push({ event: 'userIdentified', ledmorUser: { email, id, name, hubspot } });
  Object.assign((window.hsConversationsSettings ??= {}), {
    identificationEmail: email,
    identificationToken: hubspot.token,
  });
  return true;
}
