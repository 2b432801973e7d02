/*
 * Gathers the operations of many session modules on one object that the application reaches
 * through getInstance. Most members are the module functions themselves, so a call runs in the
 * module and not here; the others are small functions that read or write fields of the shared
 * state object. The first getInstance builds the object and hands it to provideSession. The values
 * that these small functions deal with live in state and not on the manager, so modules that
 * import state see the same ones.
 */
import { provideSession } from '@/foundation/session';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import * as accountEdits from './accountEdits';
import * as build from './build';
import * as business from './business';
import * as camera from './camera';
import * as cardPayments from './cardPayments';
import * as entity from './entity';
import * as focus from './focus';
import * as hosted from './hosted';
import * as keptPreferences from './keptPreferences';
import * as language from './language';
import * as lite from './liteReadiness';
import * as leaving from './logout';
import * as members from './members';
import * as optionEdits from './optionEdits';
import * as options from './options';
import * as preferences from './preferences';
import * as receiptExtras from './receiptExtras';
import * as referenceLists from './referenceLists';
import * as roles from './roles';
import * as screen from './screen';
import * as signIns from './signIns';
import * as softLoad from './softLoad';
import * as start from './start';
import { state } from './state';
import * as terminals from './terminals';
import * as tips from './tips';
import * as user from './user';

/**
 * The session of this device: who is signed in, for which business, and what the device is for. A table of contents: each
 * operation stands in the module named before it.
 */
export class ApplicationManager {
  /**
   * Nothing in this class sets it back to null, so the same object serves one sign-in after
   * another.
   */
  private static instance: ApplicationManager | null = null;
  /**
   * Builds the manager on the first call and gives the same one back afterwards. It names the
   * class instead of using this, so it also works when passed on as a plain function.
   */
  static getInstance() {
    return (ApplicationManager.instance ??= new ApplicationManager());
  }

  /**
   * Private, so that code elsewhere has to come through getInstance and cannot make a second
   * manager.
   */
  private constructor() {
    // The fields below are filled before this body runs, so provideSession receives a manager with
    // its operations in place. The static instance is still null at this moment: a call to
    // getInstance from inside provideSession would start building another manager.
    provideSession(this);
  }

  // The session from start to end -------------------------------------------------------------------------------------

  initialize = start.initialize;
  /**
   * The modules are read when the manager is built, not when its class is loaded. Modules that
   * import each other in a circle therefore work as long as none of them calls getInstance while
   * loading, when some exports may not be there yet.
   */
  release = start.release;
  /**
   * The reference is copied into the object once. Replacing the function in its module afterwards,
   * as a test may do, does not reach a manager that already exists; the replacement has to come
   * before the first getInstance.
   */
  initializeSession = start.initializeSession;
  loadPreferences = preferences.loadPreferences;
  loadSoft = softLoad.loadSoft;
  refreshSoftLoadedSession = softLoad.refreshSoftLoadedSession;
  /**
   * The module is imported as leaving, since the member itself is called logout. SplashView calls
   * this one from the link under its failure message.
   */
  logout = leaving.logout;
  logoutOfRole = leaving.logoutOfRole;
  /**
   * The header reaches the same function without the manager, by importing it from the logout
   * module. A change to how it works belongs there, where both ways meet; a wrapper put here would
   * be passed by.
   */
  logoutTransient = leaving.logoutTransient;
  impersonate = signIns.impersonate;
  loginWithPin = signIns.loginWithPin;
  loginWithOperationPin = signIns.loginWithOperationPin;
  exitOperationModeWithOperationPin = signIns.exitOperationModeWithOperationPin;

  // Business or consumer use ------------------------------------------------------------------------------------------

  getApplicationMode = () => state.mode;
  /**
   * The mode is read straight from state but set through preferences, so new code should call this
   * and not write the field itself.
   */
  setApplicationMode = preferences.setApplicationMode;
  /**
   * This and the next test compare on their own. A mode that is neither of the two makes both say
   * no, so a no from one must not be taken as a yes from the other.
   */
  isApplicationModeProfessional = () => state.mode === ApplicationMode.PROFESSIONAL;
  isApplicationModeCustomer = () => state.mode === ApplicationMode.CUSTOMER;

  // Who is signed in --------------------------------------------------------------------------------------------------

  getUser = user.getUser;
  setUser = user.setUser;
  isLogged = user.isLogged;
  /**
   * This is not the question whether the network is there. SplashView offers its logout link by
   * this answer, even under the offline message, and asks device.profile() for the network.
   */
  isConnected = user.isConnected;
  loadUser = user.loadUser;
  loadTransientUser = user.loadTransientUser;
  getImpersonation = user.getImpersonation;
  cancelSignIn = user.cancelSignIn;

  // On whose account the device acts ----------------------------------------------------------------------------------

  resolveEntity = entity.resolveEntity;
  getOwner = entity.getOwner;
  resolveBusinessUser = entity.resolveBusinessUser;
  hasProfessionalPermission = entity.hasProfessionalPermission;
  getCountry = entity.getCountry;
  getCurrency = entity.getCurrency;
  /**
   * Language has a module of its own, although it is listed between members that come from entity.
   */
  getLanguage = language.getLanguage;
  setLanguage = language.setLanguage;
  getOwnerName = entity.getOwnerName;

  // Businesses --------------------------------------------------------------------------------------------------------

  getBusiness = business.getBusiness;
  getBusinessById = business.getBusinessById;
  setDefaultBusinessId = business.setDefaultBusinessId;
  resolveSelectedBusinessIdForCurrentUser = business.resolveSelectedBusinessIdForCurrentUser;
  setBusiness = business.setBusiness;
  deleteBusiness = business.deleteBusiness;
  isBusinessSelected = business.isBusinessSelected;
  setBusinessSelected = business.setBusinessSelected;
  getOnboardingExpressBusinesstype = business.getOnboardingExpressBusinesstype;
  setOnboardingExpressBusinesstype = business.setOnboardingExpressBusinesstype;
  releaseOnboardingExpressBusinesstype = business.releaseOnboardingExpressBusinesstype;

  // What screens have just changed on the server ----------------------------------------------------------------------

  setBusinessOwner = accountEdits.setBusinessOwner;
  deleteBusinessOwner = accountEdits.deleteBusinessOwner;
  setBusinessCategory = accountEdits.setBusinessCategory;
  setBusinessPaymentCollector = accountEdits.setBusinessPaymentCollector;
  setBusinessBankAccount = accountEdits.setBusinessBankAccount;
  setBusinessOnboardingCompleted = accountEdits.setBusinessOnboardingCompleted;
  setBusinessImage = accountEdits.setBusinessImage;
  setBusinessUsers = accountEdits.setBusinessUsers;
  setUserPaymentCollector = accountEdits.setUserPaymentCollector;
  setUserBankAccount = accountEdits.setUserBankAccount;
  setUserCategory = accountEdits.setUserCategory;
  setUserImage = accountEdits.setUserImage;
  setUserType = accountEdits.setUserType;
  setUserOnboardingCompleted = accountEdits.setUserOnboardingCompleted;
  /**
   * Comes from preferences, unlike its neighbours from accountEdits.
   * setBusinessOnboardingCompleted and setUserOnboardingCompleted are separate functions with
   * similar names, so check which of the three a screen needs before changing a call.
   */
  setOnboardingCompleted = preferences.setOnboardingCompleted;
  updateEntityOption = optionEdits.updateEntityOption;
  updateEntityMetaFlags = optionEdits.updateEntityMetaFlags;
  applyEntityOptionReferenceLocally = optionEdits.applyEntityOptionReferenceLocally;
  applyEntityOptionsLocally = optionEdits.applyEntityOptionsLocally;
  applyEntityMetaFlagsLocally = optionEdits.applyEntityMetaFlagsLocally;

  // Options of the acting account -------------------------------------------------------------------------------------

  getEntityOption = options.getEntityOption;
  /**
   * Here, as with the other is and has members, the field holds a function and not the answer.
   * Written without brackets in a condition it would count as true whatever the option says, so it
   * has to be called.
   */
  isSaleTip = options.isSaleTip;
  isSaleTipIncludeTax = options.isSaleTipIncludeTax;
  isSaleTipOnlyCardPayment = options.isSaleTipOnlyCardPayment;
  isSaleTipPopup = options.isSaleTipPopup;
  isAllowBusinessGeneralTipEnabled = options.isAllowBusinessGeneralTipEnabled;
  isTipConfirmationRequired = options.isTipConfirmationRequired;
  isCashDiscountEnable = options.isCashDiscountEnable;
  isCashierModeAutoSalesEnabled = options.isCashierModeAutoSalesEnabled;
  isAllowTransactionOperationsWithoutTerminal = options.isAllowTransactionOperationsWithoutTerminal;
  isTransactionSignatureEnabled = options.isTransactionSignatureEnabled;
  isBankTransferDisabled = options.isBankTransferDisabled;
  isRequiredBankTransferPaymentReceipt = options.isRequiredBankTransferPaymentReceipt;
  isLimitCustomerInteractionEnabled = options.isLimitCustomerInteractionEnabled;
  isAppointmentsDisabled = options.isAppointmentsDisabled;
  hasAppointmentDelay = options.hasAppointmentDelay;
  isInitialMonday = options.isInitialMonday;
  isCommissionAssignation = options.isCommissionAssignation;
  isOrderItemEditAutoPopup = options.isOrderItemEditAutoPopup;
  isOrderItemPreferredWarehouse = options.isOrderItemPreferredWarehouse;
  isOrderTypeRequired = options.isOrderTypeRequired;
  isCashReconciliationEnabled = options.isCashReconciliationEnabled;
  isSettingsPasscodeRequired = options.isSettingsPasscodeRequired;
  hasSettingsPasscode = options.hasSettingsPasscode;
  isFulfillmentEnabled = options.isFulfillmentEnabled;
  isShowFulfillmentOnOrderSave = options.isShowFulfillmentOnOrderSave;
  isDeliveryTrackingEnabled = options.isDeliveryTrackingEnabled;
  isTableManagementEnabled = options.isTableManagementEnabled;
  isStatsViewLimited = options.isStatsViewLimited;
  hasManagementMemberships = options.hasManagementMemberships;
  isEntityPartnerManaged = options.isEntityPartnerManaged;
  getBusinessCategory = options.getBusinessCategory;
  isCashReconciliationRestricted = options.isCashReconciliationRestricted;
  getCashReconciliationInitialValue = options.getCashReconciliationInitialValue;
  isTransactionRefundWithinPolicy = options.isTransactionRefundWithinPolicy;
  getInitialSaleOrderType = options.getInitialSaleOrderType;
  setLastOrderType = options.setLastOrderType;
  getDefaultCatalogMenuId = options.getDefaultCatalogMenuId;
  keepScheduledMenus = options.keepScheduledMenus;
  resolveOrderSaleCatalogMenuId = options.resolveOrderSaleCatalogMenuId;
  isSaleTipBindLoggedUser = options.isSaleTipBindLoggedUser;
  buildSaleTipBindCustomerDisplayFields = options.buildSaleTipBindCustomerDisplayFields;
  /**
   * This and the next one come from cardPayments, although they stand among the options.
   */
  needCardPayment = cardPayments.needCardPayment;
  entitySupportCardPayment = cardPayments.entitySupportCardPayment;

  // The team, tips and receipts ---------------------------------------------------------------------------------------

  getBusinessUsers = members.getBusinessUsers;
  getProfessionalUsers = members.getProfessionalUsers;
  getTeamUsers = members.getTeamUsers;
  getFulfillmentUsers = members.getFulfillmentUsers;
  getCommissionUsers = members.getCommissionUsers;
  loadBusinessMemberDetails = members.loadBusinessMemberDetails;
  loadBusinessUsers = members.loadBusinessUsers;
  loadProfessionalUsers = members.loadProfessionalUsers;
  refreshBusinessUsers = members.refreshBusinessUsers;
  invalidateProfessionalUsersCache = members.invalidateProfessionalUsersCache;
  getTipSetting = tips.getTipSetting;
  setTipSetting = tips.setTipSetting;
  loadTipSetting = tips.loadTipSetting;
  generateTipValues = tips.generateTipValues;
  forgetTaxDetails = receiptExtras.forgetTaxDetails;
  resolveBusinessPrinterExtras = receiptExtras.resolveBusinessPrinterExtras;
  resolveUserPrinterExtras = receiptExtras.resolveUserPrinterExtras;

  // The job of this device --------------------------------------------------------------------------------------------

  getApplicationFocus = focus.getApplicationFocus;
  setApplicationFocus = focus.setApplicationFocus;
  setPaymentMode = focus.setPaymentMode;
  setCustomerDisplayMode = focus.setCustomerDisplayMode;
  setWorkstationMode = focus.setWorkstationMode;
  /**
   * The getters of the device's roles come from roles, while the setters just above come from
   * focus. Whoever changes how a role is kept should read both modules, because this list does not
   * show how they meet.
   */
  getCustomerDisplay = roles.getCustomerDisplay;
  getCustomerDisplayBinded = roles.getCustomerDisplayBinded;
  getWorkstation = roles.getWorkstation;
  getPaymentDevice = roles.getPaymentDevice;
  getProxyDevice = roles.getProxyDevice;
  getBindedCamera = camera.getBindedCamera;
  setBindedCamera = camera.setBindedCamera;
  clearBindedCamera = camera.clearBindedCamera;
  getMerchants = terminals.getMerchants;
  setMerchants = terminals.setMerchants;
  loadMerchants = terminals.loadMerchants;
  getTerminals = terminals.getTerminals;
  hasTerminalsRemote = terminals.hasTerminalsRemote;
  getProcessorMerchantMid = terminals.getProcessorMerchantMid;
  getTerminal = terminals.getTerminal;
  getBindedTerminal = terminals.getBindedTerminal;
  loadBindedTerminal = terminals.loadBindedTerminal;
  getBindedTerminalFromCustomerDisplay = terminals.getBindedTerminalFromCustomerDisplay;
  isBindedTerminalBatchCapable = terminals.isBindedTerminalBatchCapable;
  getSerialNumber = terminals.getSerialNumber;

  // The build and the hardware ----------------------------------------------------------------------------------------

  isOrvaneApp = build.isOrvaneApp;
  supportsLiteApp = build.supportsLiteApp;
  isForceProfessionalUsage = build.isForceProfessionalUsage;
  loadDeviceTerminalType = build.loadDeviceTerminalType;
  loadDeviceTerminalConfigurations = build.loadDeviceTerminalConfigurations;
  isSunmiDevice = build.isSunmiDevice;
  isZentrovaDevice = build.isZentrovaDevice;
  isGodaddyDevice = build.isGodaddyDevice;
  isPemberloX800Device = build.isPemberloX800Device;
  isPemberloS1F2Device = build.isPemberloS1F2Device;
  isBrisoltS1F2Device = build.isBrisoltS1F2Device;
  retrieveServerVersion = hosted.retrieveServerVersion;
  retrieveServerState = hosted.retrieveServerState;
  isLiteVerifactuReady = lite.isLiteVerifactuReady;
  setLiteVerifactuReady = lite.setLiteVerifactuReady;
  isLiteVerifactuSetupDeferred = lite.isLiteVerifactuSetupDeferred;
  setLiteVerifactuSetupDeferred = lite.setLiteVerifactuSetupDeferred;
  loadLiteVerifactuReadiness = lite.loadLiteVerifactuReadiness;

  // The window --------------------------------------------------------------------------------------------------------

  getInsets = screen.getInsets;
  setInsets = screen.setInsets;
  isTabletHorizontal = screen.isTabletHorizontal;
  updateNavigationRoutes = screen.updateNavigationRoutes;
  getOpenNavigationRouteNames = screen.getOpenNavigationRouteNames;
  getActiveNavigationRouteName = screen.getActiveNavigationRouteName;

  // Lists that the device keeps ---------------------------------------------------------------------------------------

  getCountries = referenceLists.getCountries;
  getBanks = referenceLists.getBanks;
  getTimezones = referenceLists.getTimezones;
  getBadges = referenceLists.getBadges;
  getDenominations = referenceLists.getDenominations;
  getCountryByCode = referenceLists.getCountryByCode;

  // Settings kept for the next visit, and values of the payment features ----------------------------------------------

  savePersistedOverSession = keptPreferences.savePersistedOverSession;
  applyPersistedOverSession = keptPreferences.applyPersistedOverSession;
  getPersistedOverSessionEntries = keptPreferences.getPersistedOverSessionEntries;
  setPersistedOverSessionEntries = keptPreferences.setPersistedOverSessionEntries;
  migratePersistedOverSessionByBusiness = keptPreferences.migratePersistedOverSessionByBusiness;
  /**
   * Back to the preferences module: the five members above belong to keptPreferences, which is a
   * different one despite the similar name.
   */
  getLastBatchedTime = preferences.getLastBatchedTime;
  setLastBatchedTime = preferences.setLastBatchedTime;

  // Switches of this device -------------------------------------------------------------------------------------------

  getOrderSalePastReservation = () => state.orderSalePastReservation;
  /**
   * setSwitch is called while the manager is built, and what it returns becomes the setter. The
   * text names the field of state that the getter above reads, so a new switch needs the same name
   * in both places.
   */
  setOrderSalePastReservation = preferences.setSwitch('orderSalePastReservation');
  /**
   * Reads state at the moment of the call, so it also sees a change that did not come through this
   * manager. As it does not use this, it can be passed on without binding.
   */
  isNotificationDoNotDisturbEnabled = () => state.notificationDoNotDisturb;
  setNotificationDoNotDisturb = preferences.setSwitch('notificationDoNotDisturb');
  isScannerBroadcastEnabled = () => state.scannerBroadcastEnabled;
  setScannerBroadcastEnabled = preferences.setSwitch('scannerBroadcastEnabled');
  isScannerSkuBestMatchEnabled = () => state.scannerSkuBestMatchEnabled;
  setScannerSkuBestMatchEnabled = preferences.setSwitch('scannerSkuBestMatchEnabled');
  isCodeVerifierScannerEnabled = () => state.codeVerifierScannerEnabled;
  setCodeVerifierScannerEnabled = preferences.setSwitch('codeVerifierScannerEnabled');
  isTableSelectorDiagramMode = () => state.tableSelectorDiagramMode;
  setTableSelectorDiagramMode = preferences.setSwitch('tableSelectorDiagramMode');
  isPreferDefaultCatalogMenu = () => state.preferDefaultCatalogMenu;
  setPreferDefaultCatalogMenu = preferences.setSwitch('preferDefaultCatalogMenu');
  isTerminalCardCustomerDisplayEnabled = () => state.terminalCardCustomerDisplayEnabled;
  setTerminalCardCustomerDisplayEnabled = preferences.setSwitch('terminalCardCustomerDisplayEnabled');
  getDefaultRevenueCenterId = () => state.defaultRevenueCenterId;
  /**
   * No call here, unlike the switches above: this is the setter itself and not a function that
   * makes one. Adding brackets would run it while the manager is being built. The same holds for
   * setKeepScreenOnEnabled.
   */
  setDefaultRevenueCenterId = preferences.setDefaultRevenueCenterId;
  isKeepScreenOnEnabled = () => state.keepScreenOnEnabled;
  setKeepScreenOnEnabled = preferences.setKeepScreenOnEnabled;

  // How people last arranged their screens ----------------------------------------------------------------------------

  getCalendarViewType = () => state.calendarViewType;
  /**
   * Made like the switches, but by setChoice; the name again matches the field that the getter
   * reads.
   */
  setCalendarViewType = preferences.setChoice('calendarViewType');
  getProfessionalAssignationViewType = () => state.professionalAssignationViewType;
  setProfessionalAssignationViewType = preferences.setChoice('professionalAssignationViewType');
  getStockMode = () => state.stockMode;
  setStockMode = preferences.setChoice('stockMode');
  getBatchHistoryTerminalScope = () => state.batchHistoryTerminalScope;
  setBatchHistoryTerminalScope = preferences.setChoice('batchHistoryTerminalScope');
  getItemColumnLayout = () => state.itemColumnLayout;
  setItemColumnLayout = preferences.setLayout('itemColumnLayout');
  getModifierColumnLayout = () => state.modifierColumnLayout;
  setModifierColumnLayout = preferences.setLayout('modifierColumnLayout');
  getCategoryDirection = () => state.categoryDirection;
  /**
   * The layouts have names that are easily swapped. With 'itemLayoutDirection' given here, the
   * setter would be made for one arrangement while getCategoryDirection went on reading the other.
   */
  setCategoryDirection = preferences.setLayout('categoryDirection');
  getItemLayoutDirection = () => state.itemLayoutDirection;
  setItemLayoutDirection = preferences.setLayout('itemLayoutDirection');

  // What other managers tell of the printer ---------------------------------------------------------------------------

  hasPrinterCapabilities = () => state.printerCapabilities;
  /**
   * Writes straight into state, without the preferences module that the switches above go through.
   * The manager does not ask the printer itself, so hasPrinterCapabilities repeats the last value
   * set, and whoever learns of a change has to call this again.
   */
  setPrinterCapabilities = (has: boolean) => {
    state.printerCapabilities = has;
  };
  /**
   * This class offers no getter for the value, so a reader has to take printerDrawerLocal from
   * state.
   */
  setPrinterDrawerLocal = (isLocal: boolean) => {
    state.printerDrawerLocal = isLocal;
  };
}
