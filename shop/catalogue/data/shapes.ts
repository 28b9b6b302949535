/** Pictures that were drawn for the social networks or the web page, and are shown in the app too. */
export const SOCIAL = { width: 1200, height: 628 };
export const WEB = { width: 1440, height: 450 };
