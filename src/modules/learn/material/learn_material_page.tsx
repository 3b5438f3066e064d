/** The course as a list of milestones. The page is still to be built. */
import { ComingPage } from '@/modules/coming_page';

export interface LearnMaterialPageProps {
  /** The entry point, for analytics events. */
  enterFrom?: string;
}

export function LearnMaterialPage({ enterFrom }: LearnMaterialPageProps) {
  return <ComingPage name="教材" params={{ enterFrom }} />;
}
