/** Names every field of a record, also those that have no value: then a new one can’t be forgotten. */
export type Complete<Known> = { readonly [Name in keyof Required<Known>]: Known[Name] }
