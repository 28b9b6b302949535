import { screen } from '@/platform/navigation/screens';

const login = () => import('./pages/login/login').then((m) => m.LoginPage);
const signup = () => import('./pages/signup/signup').then((m) => m.SignupPage);
const changeQuestion = () =>
  import('./pages/change-security-question/change-security-question').then(
    (m) => m.ChangeSecurityQuestionPage,
  );

export const securityScreens = {
  LoginPage: screen(login, { preset: { variant: 'LoginPage' } }),
  LoginFrontPage: screen(login, { preset: { variant: 'LoginFrontPage' } }),
  LoginInAppPage: screen(login, { preset: { variant: 'LoginInAppPage' }, segment: 'login-inapp' }),
  SignupPage: screen(signup, { preset: { variant: 'SignupPage' } }),
  SignupFrontPage: screen(signup, { preset: { variant: 'SignupFrontPage' } }),
  SignupInAppPage: screen(signup, { preset: { variant: 'SignupInAppPage' }, segment: 'signup-inapp' }),
  ForgotPasswordPage: screen(() =>
    import('./pages/forgot-password/forgot-password').then((m) => m.ForgotPasswordPage),
  ),
  ForgotPasswordQuestionPage: screen(
    () =>
      import('./pages/forgot-password-question/forgot-password-question').then(
        (m) => m.ForgotPasswordQuestionPage,
      ),
    { needs: ['parameters'] },
  ),
  ChangePasswordPage: screen(
    () => import('./pages/change-password/change-password').then((m) => m.ChangePasswordPage),
    { needs: ['parameters'] },
  ),
  ChangeSecurityQuestionPage: screen(changeQuestion, { preset: { inApp: false }, needs: ['customer'] }),
  ChangeSecurityQuestionInAppPage: screen(changeQuestion, {
    preset: { inApp: true },
    needs: ['customer'],
    segment: 'change-security-question-inapp',
  }),
  SecurityQuestionsPage: screen(() =>
    import('./pages/security-questions/security-questions').then((m) => m.SecurityQuestionsPage),
  ),
};
