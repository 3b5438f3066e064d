/** Animates 60 boxes, each with its own controller, and counts dropped frames. */
import { createRoot } from 'react-dom/client';
import { AnimationController, Curves, Moving, State, view } from '@/toolkit';
import { frameCounter } from './support/frames';
import '@/toolkit/toolkit.css';

const BOXES = 60;
const DURATION_MS = 3000;
const places = Array.from({ length: BOXES }, (_, index) => index);

class MovingBoxState extends State<{ index: number }> {
  private readonly controller = this.own(new AnimationController());

  override initState() {
    // The periods range from 900 to 990 ms by the last digit of the index, so box 37 gets 970.
    // Boxes with different periods drift out of step.
    this.controller.repeat({ reverse: true, period: 900 + (this.widget.index % 10) * 10 });
  }

  build() {
    const { index } = this.widget;
    // The boxes are 12 px high and 13 px apart, so they don't overlap; the last starts at 767 px.
    const place = { position: 'absolute', top: index * 13, width: 12, height: 12, background: 'teal' } as const;
    // Reads the controller when called, so each call gives the current position.
    const style = () => ({ transform: `translate3d(${Curves.easeInOut(this.controller.value) * 340}px,0,0)` });
    return (
      <Moving by={this.controller} className="" style={style}>
        <div style={place} />
      </Moving>
    );
  }
}
const MovingBox = view(MovingBoxState);

export async function run(): Promise<void> {
  // Must come before rendering, as it measures the frame duration of an idle page.
  const missedIn = await frameCounter();
  const root = createRoot(document.getElementById('app')!);
  root.render(places.map((index) => <MovingBox key={index} index={index} />));
  // This result is discarded, which keeps the frames spent on mounting out of the count.
  await missedIn(500);
  console.log(`${BOXES} boxes moved by their own controllers: ${await missedIn(DURATION_MS)}`);
  root.unmount();
}
