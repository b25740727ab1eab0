/*
 * Builds an operator's preset address settings from the city's places: offices serve as delivery
 * points and express stations as pick-up points.
 */
import { places, type PlaceKind } from '../maps/city'
import { writePosition } from '../maps/position'

const ofKind = (wanted: PlaceKind) => places.filter(({ kind }) => kind === wanted)

/**
 * Positions and names are mapped from this one array, so equal indexes in the two lists mean the
 * same office.
 */
const offices = ofKind('office')
const stations = ofKind('express')

/** The settings of an operator that delivers to office buildings and fetches from parcel stations. */
export const presetLists = {
  open_order_default_address: 1,
  order_default_address_pos: offices.map(writePosition),
  order_default_address_name: offices.map(({ name }) => name),
  open_run_default_address: 1,
  run_default_address_pos: offices.map(writePosition),
  run_default_address_name: offices.map(({ name }) => name),
  open_run_default_fetch_address: 1,
  run_default_fetch_address_pos: stations.map(writePosition),
  run_default_fetch_address_name: stations.map(({ name }) => name),
  valide_cate: { fetch: 1 },
}
