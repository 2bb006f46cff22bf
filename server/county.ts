/** The demo's county and what it lies in. */
const REGIONS = ['昔阳', '昔阳县', '晋中市', '山西省']

/** Whether a job's place belongs to a region. Places are written by neighbours, who leave out their county. */
export const isWithin = (place: string, region: string) => REGIONS.includes(region) || place.includes(region)
