import { NetworkName } from '@/platform/social/social-account';

export type Step = 'email' | NetworkName | 'home';

/** How one of the sign-in and sign-up screens differs from the others once its button is pressed. */
export interface SignInRules {
  /** The steps that do not start without a network. */
  needsNetwork: readonly Step[];
  /** What is loaded for the new customer after a sign-in by e-mail, and after one through a social network. */
  loads: Record<'email' | 'social', readonly ('version' | 'sections' | 'carousel')[]>;
  /** Whether the home becomes a new first screen, or the stack goes back to the one that it has. */
  home: 'replace' | 'return';
  /** What a customer without a security question meets after a sign-in by e-mail. */
  question: 'offered' | 'enforced' | 'aboveHome';
  /**
   * Whether the action for which a guest had to sign in goes on afterwards. "unlessQuestion": only if the customer does
   * not have to choose a security question. "insteadOfQuestion": always, in place of that choice.
   */
  redirect?: 'unlessQuestion' | 'insteadOfQuestion';
  /** Apple's failures have one fixed text, unless they tell their cause as the other networks' do. */
  tellsAppleFailure?: true;
  reportsRegistration?: true;
}

const allButApple = ['email', 'google', 'facebook', 'home'] as const;
const always = <T>(...loads: T[]) => ({ email: loads, social: loads });

// prettier-ignore
export const signInScreens = {
  LoginPage:       { needsNetwork: [...allButApple, 'apple'], loads: always('version', 'sections'),             home: 'replace', question: 'offered' },
  LoginFrontPage:  { needsNetwork: allButApple,               loads: always('version', 'sections', 'carousel'), home: 'return',  question: 'aboveHome', tellsAppleFailure: true },
  LoginInAppPage:  { needsNetwork: [],                        loads: { email: ['sections'], social: [] },       home: 'return',  question: 'aboveHome', tellsAppleFailure: true, redirect: 'unlessQuestion' },
  SignupPage:      { needsNetwork: allButApple,               loads: always(),                                  home: 'replace', question: 'enforced',  reportsRegistration: true },
  SignupFrontPage: { needsNetwork: [...allButApple, 'apple'], loads: always('version', 'sections'),             home: 'return',  question: 'aboveHome', redirect: 'insteadOfQuestion' },
  SignupInAppPage: { needsNetwork: [],                        loads: always(),                                  home: 'return',  question: 'aboveHome', redirect: 'insteadOfQuestion' },
} satisfies Record<string, SignInRules>;
