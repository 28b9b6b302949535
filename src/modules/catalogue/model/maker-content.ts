import { asList, asRecord, asTexts, fromWire, ReplyTable, rowOf } from '@/util/wire';

/** The maker's own content about a product, under the names of the content service. */
export interface MakerContent {
  GeneralInfo?: { BrandPartCode?: string; GeneratedBulletPoints?: { Values?: string[] } };
  FeaturesGroups?: FeatureGroup[];
  ReasonsToBuy?: ReasonToBuy[];
  ProductStory?: StoryPage[];
}

interface Named {
  Name?: { Value?: string };
}

export interface FeatureGroup {
  FeatureGroup?: Named;
  Features?: { Feature?: Named; PresentationValue?: string }[];
}

export interface ReasonToBuy {
  Title?: string;
  /** HTML. */
  Value?: string;
}

export interface StoryPage {
  URL: string;
}

const named: ReplyTable<Named> = { Name: asRecord('Name', { Value: 'Value' }) };

const reply: ReplyTable<MakerContent> = {
  GeneralInfo: asRecord('GeneralInfo', {
    BrandPartCode: 'BrandPartCode',
    GeneratedBulletPoints: asRecord('GeneratedBulletPoints', { Values: asTexts('Values') }),
  }),
  FeaturesGroups: asList('FeaturesGroups', {
    FeatureGroup: asRecord('FeatureGroup', named),
    Features: asList('Features', {
      Feature: asRecord('Feature', named),
      PresentationValue: 'PresentationValue',
    }),
  }),
  ReasonsToBuy: asList('ReasonsToBuy', { Title: 'Title', Value: 'Value' }),
  ProductStory: asList('ProductStory', { URL: 'URL' }),
};

/** Null when the content service has nothing about the product. */
export function readMakerContent(response: unknown): MakerContent | null {
  const { msg, data } = rowOf(response);
  return msg === 'OK' && data ? fromWire(data, reply) : null;
}
