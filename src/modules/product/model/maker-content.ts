import { NativeReply } from '@/platform/native-http';

/** The maker's own content about a product. */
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

interface MakerPart {
  Mpn?: string;
  Brand?: { Description?: string };
}

/** The maker's own number and name, from a distributor's record in either of its forms. */
export function makerPart(record: unknown): { part: string; brand: string } | null {
  const { data } = (record ?? {}) as { data?: { INSTOCK?: number; MPN?: string; BRAND?: string } };
  const { Mpn, Brand } = (
    data?.INSTOCK ? { Mpn: data.MPN, Brand: { Description: data.BRAND } } : (data ?? record ?? {})
  ) as MakerPart;
  return Mpn && Brand?.Description ? { part: Mpn, brand: Brand.Description } : null;
}

export function contentIn({ body }: NativeReply): MakerContent | null {
  const { msg, data } = (body ?? {}) as { msg?: string; data?: MakerContent };
  return (msg === 'OK' && data) || null;
}
