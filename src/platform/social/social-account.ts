export type NetworkName = 'google' | 'facebook' | 'apple';

/** An account as its network returns it. */
export interface SocialAccount {
  accessToken: { token: string } | null;
  idToken: string | null;
  profile: {
    /** Facebook only. */
    userID?: string;
    email?: string | null;
    givenName?: string | null;
    familyName?: string | null;
    imageUrl?: string | null;
  };
}

/** The signed-in account in Facebook's Graph API. */
export interface FacebookProfile {
  name?: string | null;
  first_name?: string | null;
  last_name?: string | null;
  email?: string | null;
}
