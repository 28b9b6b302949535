/** The outcome of a sign-in with a social network; only a successful one has the other fields. */
export interface SocialAuthData {
  successful: boolean;
  /** Apple: the identity token. */
  accessToken?: string | null;
  imageUrl?: string | null;
  name?: string | null;
  lastName?: string | null;
  /** In lower case. */
  email?: string | null;
}
