// Every control of the kit in its states, for whoever builds with them:
// npx vite page --open /src/kit/gallery/index.html
import '../../theme/theme.css';
import { createRoot } from 'react-dom/client';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { useEffect, useLayoutEffect, useState } from 'react';
import { applyTheme } from '../../preferences/theme';
import { watchLayers } from '../layers';
import { watchFocus } from '../focusPlaces';
import { Segment } from '../Segment';
import { specimens } from './specimens';

type Theme = 'light' | 'dark';
type Direction = 'ltr' | 'rtl';

const address = new URLSearchParams(location.search);

function Gallery() {
  const [theme, setTheme] = useState<Theme>(address.get('theme') === 'dark' ? 'dark' : 'light');
  const [direction, setDirection] = useState<Direction>(
    address.get('dir') === 'rtl' ? 'rtl' : 'ltr',
  );
  useEffect(watchLayers, []);
  useEffect(watchFocus, []);
  useLayoutEffect(() => applyTheme(theme, false), [theme]);
  useLayoutEffect(() => document.documentElement.setAttribute('dir', direction), [direction]);
  return (
    <I18nProvider locale={direction === 'rtl' ? 'ar' : 'en'}>
      <div className="h-full overflow-y-auto">
        <header className="flex flex-wrap items-center gap-2 p-6">
          <h1 className="me-auto text-2xl font-semibold">The kit</h1>
          <Segment selectedKey={theme} onSelectionChange={(key) => setTheme(key as Theme)}>
            <Segment.Item id="light">Light</Segment.Item>
            <Segment.Item id="dark">Dark</Segment.Item>
          </Segment>
          <Segment
            selectedKey={direction}
            onSelectionChange={(key) => setDirection(key as Direction)}
          >
            <Segment.Item id="ltr">Left to right</Segment.Item>
            <Segment.Item id="rtl">Right to left</Segment.Item>
          </Segment>
        </header>
        <main className="columns-[22rem] gap-6 px-6 pb-6">
          {Object.entries(specimens).map(([name, Specimen]) => (
            <section key={name} id={name} className="mb-6 flex break-inside-avoid flex-col gap-3">
              <h2 className="text-sm font-semibold text-muted">{name}</h2>
              <Specimen />
            </section>
          ))}
        </main>
      </div>
    </I18nProvider>
  );
}

createRoot(document.getElementById('root')!).render(<Gallery />);
