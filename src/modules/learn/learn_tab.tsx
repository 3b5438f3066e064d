/** The first tab of the home page: the course as a map. The map is still to be built. */
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { debugPrint } from '@/platform';
import { Center, State, Text, type ValueNotifier, view } from '@/toolkit';

export interface LearnTabProps {
  /** The tab that the home page shows. */
  homeTabNotifier?: ValueNotifier<number>;
}

class LearnTabState extends State<LearnTabProps> {
  override afterBuild() {
    CommonPlugin.showHome().catch(debugPrint);
  }

  build() {
    return (
      <Center>
        <Text>学习地图还在建设中。</Text>
      </Center>
    );
  }
}

export const LearnTab = view(LearnTabState);
