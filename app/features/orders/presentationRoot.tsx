import { lazy, Suspense } from 'react';

const CustomerPresentation = lazy(() => import('./CustomerPresentation'));

/** The second root: a host with a screen for the customer mounts it there, and only then it is fetched. */
export const CustomerPresentationRoot = () => (
  <Suspense fallback={null}>
    <CustomerPresentation />
  </Suspense>
);
