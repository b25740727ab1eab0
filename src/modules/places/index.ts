/**
 * Finding a place: by typing, around a position, by measuring anew, or among the saved addresses.
 * Whatever was found is a `Place` (title, address, location), and every list of
 * places gives the one that was tapped with `choose`.
 *
 *     const tips = usePlaceTips()            // tips.search(text), tips.clear(), tips.places
 *     const around = usePlacesAround()       // around.look(position), around.places
 *     const relocate = useRelocation()       // measures, tells the home and goes back to it
 *     stayAt(place)                          // makes it the customer's place
 */
export * from './around'
export * from './place'
export * from './relocation'
export * from './tips'
