import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { HomeSectionService } from '@/modules/catalogue/providers/home-section-service';
import { sessionDataSet } from '@/modules/session/providers/session-data-set';
import { StringUtils } from '@/util/string-utils';

declare module '@/modules/session/model/session-keys' {
  interface SessionLists {
    [AppConfig.session.HOME_SECTIONS]: HomeSection;
  }
  interface SessionAttributes {
    /** Whether the shop lists sections; without them the classic home shows. */
    [AppConfig.session.FLEX_HOME_ACTIVE]: boolean;
  }
}

export const HomeSectionSessionDataSetService = sessionDataSet(AppConfig.session.HOME_SECTIONS, {
  service: () => HomeSectionService,
  load: (service) => service.getSections(),
  isFilled: (section) => StringUtils.isNotEmpty(section.sectionId),
  isForHome: true,
});
