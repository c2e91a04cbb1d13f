import { api, ApiError } from '@/core/api/client';
import { write } from '@/core/api/write';
import { saveToken } from '@/core/session/session';
import { createStore } from '@/core/state/store';
import { maskPhone } from '@/core/text/phone';
import { haptic } from '@/platform/device/haptics';
import { saveConsent } from '@/profile/consents/consents';

import { CODE, type Country, typePhone } from './phoneEntry';
import { waitForCall } from './waitForCall';

/** Answer of POST /auth/call/start: how the server wants the number confirmed. Any other mode is a code by SMS. */
export type StartReply = {
  mode: 'call' | 'flash' | 'sms';
  checkId?: string;
  /** The number to call, and how to show it. */
  callPhone?: string;
  callPhonePretty?: string;
};
/** Answer of POST /auth/call/check, without a token until the call has come, and of POST /auth/verify-code. */
export type TokenReply = { token?: string };

export type SignIn = {
  /** The number; the rider calls us; we call the rider, and the caller's last digits are the code; a code by SMS. */
  step: 'phone' | 'call' | 'flash' | 'sms';
  country: Country;
  phone: string;
  consent: boolean;
  callPhone: string;
  callPhoneShown: string;
  callLate: boolean;
  code: string;
  /** Seconds until another code may be asked for. */
  resendIn: number;
  busy: boolean;
  /** The server takes long to answer the number. */
  slow: boolean;
  error: string;
};

const START: SignIn = {
  step: 'phone',
  country: 'RU',
  phone: CODE.RU,
  consent: false,
  callPhone: '',
  callPhoneShown: '',
  callLate: false,
  code: '',
  resendIn: 0,
  busy: false,
  slow: false,
  error: '',
};

export const CODE_LENGTH = 4;
const SLOW_MS = 9000;
const RESEND_S = 60;
const UNREACHABLE = 'Нет соединения с сервером. Если включён VPN, выключите его и попробуйте снова.';
const NOT_KEPT = 'Телефон не смог сохранить вход. Попробуйте ещё раз.';

const reasonOf = (error: unknown) => (error instanceof ApiError ? error.message : NOT_KEPT);

/** A failure is ignored: the consent is asked for again where it is needed, and nobody stays outside for it. */
function recordPdConsent(): void {
  saveConsent('PERSONAL_DATA', true, 'consent-1.0').catch(() => {});
}

/** One visit to the sign-in screen. `onSignedIn` leaves it. */
export function signInFlow(onSignedIn: () => void) {
  const state = createStore(START);
  const put = (change: Partial<SignIn>) => state.set((now) => ({ ...now, ...change }));
  let request = 0; // an answer counts only while nothing newer was begun and nothing was cancelled
  let check = 0;
  const isChecking = () => state.get().busy && check === request;
  let stopWaiting = () => {};
  let countdown: ReturnType<typeof setInterval> | undefined;

  function drop(): void {
    request++;
    put({ busy: false, slow: false });
  }

  /** Runs one request at a time. `work` gets a function that says whether its answer still counts. */
  async function ask(work: (wanted: () => boolean) => Promise<void>, failure: (error: unknown) => void) {
    if (state.get().busy) return;
    const mine = ++request;
    const wanted = () => mine === request;
    put({ error: '', busy: true });
    try {
      await work(wanted);
    } catch (error) {
      if (wanted()) failure(error);
    } finally {
      if (wanted()) drop();
    }
  }

  async function enter(token: string): Promise<void> {
    await saveToken(token);
    recordPdConsent();
    haptic('success');
    onSignedIn();
  }

  function countDown(): void {
    clearInterval(countdown);
    const began = performance.now(); // not the clock of the phone, which can be set back
    put({ resendIn: RESEND_S });
    countdown = setInterval(() => {
      const resendIn = Math.max(0, RESEND_S - Math.round((performance.now() - began) / 1000));
      put({ resendIn });
      if (!resendIn) clearInterval(countdown);
    }, 1000);
  }

  function confirm(phone: string, reply: StartReply | null): void {
    stopWaiting();
    const { mode, checkId, callPhone, callPhonePretty } = reply ?? {};
    if (mode !== 'call' || !checkId || !callPhone) {
      put({ step: mode === 'flash' ? 'flash' : 'sms' });
      return countDown();
    }
    put({ step: 'call', callPhone, callPhoneShown: callPhonePretty || callPhone, callLate: false });
    const again = (error: string) => put({ step: 'phone', error });
    stopWaiting = waitForCall(() => api.post<TokenReply | null>('/auth/call/check', { phone, checkId }), {
      onLate: () => put({ callLate: true }),
      onToken: (token) => void enter(token).catch((error) => again(reasonOf(error))),
      onEnd: again,
    });
  }

  function startAuth(): Promise<void> {
    const { phone } = state.get();
    return ask(
      async (wanted) => {
        const slow = setTimeout(() => wanted() && put({ slow: true }), SLOW_MS);
        put({ code: '' }); // and not with the reply: the new code may be there before it
        try {
          const reply = await write.post<StartReply | null>('/auth/call/start', { phone });
          if (wanted()) confirm(phone, reply);
        } finally {
          clearTimeout(slow);
        }
      },
      (error) => put({ error: (error as ApiError).status === undefined ? UNREACHABLE : reasonOf(error) }),
    );
  }

  function verifyCode(): Promise<void> {
    const { phone, code, busy } = state.get();
    if (isChecking()) return Promise.resolve();
    if (busy) countDown(); // another code was asked for, and this one is there before the answer
    drop();
    const checked = ask(
      async (wanted) => {
        const reply = await write.post<TokenReply | null>('/auth/verify-code', { phone, code });
        if (!reply?.token) throw new ApiError('Ошибка сервера');
        if (wanted()) await enter(reply.token);
      },
      (error) => put({ error: reasonOf(error), code: '' }),
    );
    check = request;
    return checked;
  }

  return {
    state,
    startAuth,
    verifyCode,
    cancelStart: drop,

    onChangePhone(text: string): void {
      const { country, phone } = state.get();
      const typed = typePhone(country, text, maskPhone(phone));
      if (typed.phone === phone) return;
      drop(); // the running request is about the other number
      put(typed);
    },
    switchCountry(): void {
      const country = state.get().country === 'RU' ? 'BY' : 'RU';
      drop();
      put({ country, phone: CODE[country], error: '' });
    },
    toggleConsent: () => put({ consent: !state.get().consent }),

    /** The fourth digit sends the code. */
    typeCode(text: string): void {
      if (isChecking()) return;
      const code = text.replace(/\D/g, '').slice(0, CODE_LENGTH);
      put({ code });
      if (code.length === CODE_LENGTH) void verifyCode();
    },
    changePhone(): void {
      stopWaiting();
      drop();
      put({ step: 'phone', code: '', error: '' });
    },
    /** The screen is gone. */
    close(): void {
      request++;
      stopWaiting();
      clearInterval(countdown);
    },
  };
}
export type SignInFlow = ReturnType<typeof signInFlow>;
