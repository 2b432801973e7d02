/** How the controller of the simulated tunnel behaves: `mute` starts the wash and never says so. */
export type TunnelMood = 'ready' | 'mute' | 'refuses' | 'off';

export interface SeenCar {
  brand: string;
  model: string;
  year: number;
  licensePlate: string;
  color: string;
}

export interface WashEquipment {
  tunnel: {
    /** Where it is reached. */
    reference: string;
    mood: TunnelMood;
    /** What the tunnel has been told to do, newest first, by the numbers of its outputs. */
    washes: { id: number; outputs: number[] }[];
  };
  camera: {
    reference: string;
    /** What stands before it. */
    car: SeenCar | null;
  };
}

export const cars: SeenCar[] = [
  { brand: 'Honda', model: 'Civic', year: 2021, licensePlate: 'TWK4821', color: 'Blue' },
  { brand: 'Ford', model: 'F-150', year: 2019, licensePlate: 'VAX7390', color: 'Red' },
  { brand: 'Tesla', model: 'Model 3', year: 2023, licensePlate: 'EVN0264', color: 'White' },
];

async function ask(body?: object): Promise<WashEquipment> {
  const response = await fetch(`${window.location.origin}/simulator/wash`, {
    method: body ? 'POST' : 'GET',
    headers: { 'content-type': 'application/json', 'x-tandrel-simulator': '1' },
    body: body && JSON.stringify(body),
  });
  if (!response.ok) throw new Error('The simulated car wash cannot be reached');
  return response.json();
}

/** The tunnel and the camera of the demo car wash. They stand in the local cloud, where they are reached by TCP. */
export const equipment = {
  state: () => ask(),
  setMood: (mood: TunnelMood) => ask({ mood }),
  setCar: (car: SeenCar | null) => ask({ car }),
};
