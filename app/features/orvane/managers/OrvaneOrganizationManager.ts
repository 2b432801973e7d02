import type { Id } from '@/api/core/ApiCore';
import { followDocument } from '@/api/follow';
import { OrvaneConnection, OrvaneOrganizationUrl as url } from '@/api/orvane';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { Json } from '@/models/Model';
import { MessageType } from '@/models/notifications/Message';
import { OrvaneMembershipStatus } from '@/models/orvane/OrvaneMembership';
import { OrvaneOrganization } from '@/models/orvane/OrvaneOrganization';
import { setHasOrganization } from '@/shell/session/organization';
import { attempt } from '@/shell/session/steps';
import { OrvaneMembershipManager } from './OrvaneMembershipManager';
import { itemsOf } from './request';

const api = () => OrvaneConnection.getInstance();
const events = () => EventManager.getInstance();
const read = (organization: Json) => new OrvaneOrganization().deserialize(organization);

/** The organizations of whoever is signed in, and the one that she looks at. */
export class OrvaneOrganizationManager {
  private static instance: OrvaneOrganizationManager | null = null;
  static getInstance() {
    return (OrvaneOrganizationManager.instance ??= new OrvaneOrganizationManager());
  }

  private organizations: OrvaneOrganization[] = [];
  private currentId: number | null = null;
  /** An answer that was asked for before anything changed here says nothing any more. */
  private newest = {};
  private news: Subscriber | null = null;
  private followed = '';
  private stopFollowing: (() => void)[] = [];

  getOrganizations = () => this.organizations.filter(one => one.isJoined());
  /** Organizations that would like to have her. */
  getInvitations = () =>
    this.organizations.filter(({ membership }) => membership?.status === OrvaneMembershipStatus.INVITED);
  getCurrentOrganizationId = () => this.currentId;
  getCurrentOrganization = () => this.getOrganizations().find(({ id }) => id === this.currentId) ?? null;

  async loadOrganizations() {
    this.news ??= events().subscribeEvent(EventType.MESSAGE, ({ type }) => {
      if (type === MessageType.ORVANE_MEMBERSHIP) this.renew();
    });
    const turn = {};
    this.newest = turn;
    const items = await itemsOf(api().get(url.organizations()));
    if (this.newest === turn) this.organizations = items.map(read);
  }

  async ensureCurrentOrganizationId() {
    const joined = this.getOrganizations();
    this.currentId = (this.getCurrentOrganization() ?? joined[0])?.id ?? null;
    setHasOrganization(joined.length > 0);
    this.follow();
    const { currentId, organizations } = this;
    await DatabaseManager.getInstance().setPreference(
      ApplicationPreference.ORVANE_ORGANIZATIONS,
      JSON.stringify({ currentId, organizations }),
    );
  }

  /** Whether the device knows one of hers from the last time: it opens without a network, too. */
  async recall(): Promise<boolean> {
    const text = await DatabaseManager.getInstance().getPreference(ApplicationPreference.ORVANE_ORGANIZATIONS);
    const { currentId = null, organizations = [] } = text ? JSON.parse(text) : {};
    this.currentId = currentId;
    this.organizations = organizations.map(read);
    const isKnown = this.getOrganizations().length > 0;
    setHasOrganization(isKnown);
    return isKnown;
  }

  clearCache() {
    this.news?.unsubscribe();
    this.news = null;
    this.newest = {};
    this.organizations = [];
    this.currentId = null;
    this.follow();
  }

  /** Something may have changed about what she belongs to: every screen looks again, and others may open. */
  renew = ({ isNews = true } = {}) =>
    attempt('OrvaneOrganizationManager/renew', async () => {
      const before = JSON.stringify(this.organizations);
      await this.loadOrganizations();
      await this.ensureCurrentOrganizationId();
      if (isNews || JSON.stringify(this.organizations) !== before) this.tellAll();
      events().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
    });

  async choose(organizationId: Id) {
    this.currentId = Number(organizationId);
    await this.ensureCurrentOrganizationId();
    this.tellAll();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  found = (organization: Json) => this.enter(`organization ${organization.name}`, organization);
  join = (code: string) => this.enter(`organization with the code ${code}`, { code });

  /** She goes on in the one that she has just founded or joined. */
  private async enter(name: string, body: Json) {
    const organization = read(await api().postOnce(name, url.organizations(), body));
    this.newest = {};
    this.organizations = [...this.organizations.filter(({ id }) => id !== organization.id), organization];
    await this.choose(organization.id);
    events().dispatchEvent(EventType.NAVIGATION_STATE_REFRESHED);
    return organization;
  }

  /** She goes on in the organization whose invitation she accepts. */
  async answer({ id, membership }: OrvaneOrganization, accepts: boolean) {
    const memberships = OrvaneMembershipManager.getInstance();
    try {
      await (accepts ? memberships.accept(membership?.id) : memberships.decline(membership?.id));
    } catch (failure) {
      // It may have been withdrawn.
      this.renew();
      throw failure;
    }
    if (accepts) this.currentId = id;
    await this.renew();
  }

  async update(organizationId: Id, change: Json) {
    const organization = read(await api().put(url.organization(organizationId), change));
    this.newest = {};
    this.organizations = this.organizations.map(one => (one.id === organization.id ? organization : one));
    this.tellAll();
    return organization;
  }

  // What others do -------------------------------------------------------------------------------------------------------

  private tellAll() {
    for (const event of [
      EventType.ORVANE_MEMBERSHIP_CHANGED,
      EventType.ORVANE_NODE_CHANGED,
      EventType.ORVANE_BROADCAST_CHANGED,
    ] as const)
      events().dispatchEvent(event, {});
  }

  /** Whatever happens in the present organization is seen on all devices of its people. */
  private follow() {
    const current = this.getCurrentOrganization();
    const wanted = current ? `organizations/${current.id}` : '';
    const managed = `${wanted}-managers`;
    const paths = wanted ? [wanted, ...(current?.isManaged() ? [managed] : [])] : [];
    if (paths.join() === this.followed) return;
    this.followed = paths.join();
    for (const stop of this.stopFollowing) stop();
    this.stopFollowing = paths.map(path => {
      // What the listener begins with is no news.
      let isKnown = false;
      return followDocument('OrvaneOrganizationManager/follow', path, () => {
        // Managers alone are told of each reader.
        if (isKnown && path === managed) events().dispatchEvent(EventType.ORVANE_BROADCAST_CHANGED, {});
        else if (isKnown) this.renew();
        isKnown = true;
      });
    });
  }
}
