import DemoCustomerForm from './DemoCustomerForm';
import DemoCustomerSummary from './DemoCustomerSummary';
import DemoDeviceBoard from './DemoDeviceBoard';
import DemoOrderList from './DemoOrderList';
import DemoOverview from './DemoOverview';
import DemoPlaceList from './DemoPlaceList';
import DemoSettings from './DemoSettings';

/** A screen of each class, by the name that the address may carry: /gallery?page=PagedList&look=dark */
export const pages: Record<string, { screen: React.ComponentType<any>; params?: object }> = {
  RecordList: { screen: DemoPlaceList },
  PagedList: { screen: DemoOrderList },
  RecordForm: { screen: DemoCustomerForm },
  'RecordForm, new': { screen: DemoCustomerForm, params: { isNew: true } },
  RecordSummary: { screen: DemoCustomerSummary },
  Overview: { screen: DemoOverview },
  SettingsPage: { screen: DemoSettings },
  DeviceBoard: { screen: DemoDeviceBoard },
};
