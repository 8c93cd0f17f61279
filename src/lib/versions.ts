import compareBuild from 'semver/functions/compare-build.js'
import valid from 'semver/functions/valid.js'

export const isVersion = (text: string): boolean => valid(text) !== null

/** Build metadata counts: 9.2.14 is below 9.2.14+1, and above 9.2.14-beta. */
export const isVersionBelow = (version: string, other: string): boolean => compareBuild(version, other) < 0
