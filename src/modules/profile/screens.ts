/*
 * Maps the names of the profile module's pages to their loaders and entry conditions. Each entry
 * wraps a dynamic import in a function, so a page's code is fetched when that function runs and
 * not when this map is read. The import resolves to the whole module, and the `then` step picks
 * the page class out of it. The options beside the loader state which data the page needs.
 */
import { screen } from '@/platform/navigation/screens';

/**
 * The keys are the names by which other code opens a page: the gift card composer passes
 * 'DayPickerPage' to `openModal`, so renaming a key means changing its callers too. A page that
 * needs two kinds of data lists both, as EditProfileFEPage does, and one without options, as
 * ProductCategorySetupPage, states no needs.
 */
export const profileScreens = {
  ProfilePage: screen(() => import('./pages/profile/profile').then((m) => m.ProfilePage), {
    needs: ['customer'],
  }),
  EditProfilePage: screen(() => import('./pages/edit-profile/edit-profile').then((m) => m.EditProfilePage), {
    needs: ['customer'],
  }),
  DayPickerPage: screen(() => import('./pages/day-picker/day-picker').then((m) => m.DayPickerPage), {
    needs: ['parameters'],
  }),
  EditProfileIdentificationPage: screen(
    () =>
      import('./pages/edit-profile-identification/edit-profile-identification').then(
        (m) => m.EditProfileIdentificationPage,
      ),
    { needs: ['customer'], byAddress: false },
  ),
  EditProfileFEPage: screen(
    () => import('./pages/edit-profile-fe/edit-profile-fe').then((m) => m.EditProfileFEPage),
    { needs: ['parameters', 'customer'] },
  ),
  EditAvatarPage: screen(() => import('./pages/edit-avatar/edit-avatar').then((m) => m.EditAvatarPage), {
    needs: ['customer'],
  }),
  EditEmailPage: screen(() => import('./pages/edit-email/edit-email').then((m) => m.EditEmailPage), {
    needs: ['customer'],
  }),
  EditPasswordPage: screen(
    () => import('./pages/edit-password/edit-password').then((m) => m.EditPasswordPage),
    { needs: ['customer'] },
  ),
  CloseAccountPage: screen(
    () => import('./pages/close-account/close-account').then((m) => m.CloseAccountPage),
    { needs: ['customer'] },
  ),
  AddressBookPage: screen(
    () => import('./pages/address/address-book/address-book').then((m) => m.AddressBookPage),
    { needs: ['customer'] },
  ),
  AddressBookSelectionPage: screen(
    () =>
      import('./pages/address/address-book-selection/address-book-selection').then(
        (m) => m.AddressBookSelectionPage,
      ),
    { needs: ['customer'] },
  ),
  EditAddressPage: screen(
    () => import('./pages/address/edit-address/edit-address').then((m) => m.EditAddressPage),
    { needs: ['customer'] },
  ),
  AddressFinderPage: screen(
    () => import('./pages/address/address-finder/address-finder').then((m) => m.AddressFinderPage),
    { needs: ['parameters'] },
  ),
  EditRegionPage: screen(
    () => import('./pages/address/edit-region/edit-region').then((m) => m.EditRegionPage),
    { needs: ['customer'] },
  ),
  ProductCategorySetupPage: screen(() =>
    import('./pages/product-category-setup/product-category-setup').then((m) => m.ProductCategorySetupPage),
  ),
};
