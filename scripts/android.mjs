// Builds the app into an Android project. The project is generated, so what we want of it is written here and in
// phone/android; running this again brings it up to date.
import { spawnSync } from 'node:child_process'
import { appendFileSync, cpSync, existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from './build.mjs'
import { ensureDependencies, root } from './dependencies.mjs'

const project = join(root, 'android')
const main = join(project, 'app/src/main')

/** What the app asks the phone for, each with its reason. The project has the one for the internet already. */
const permissions = [
  'ACCESS_NETWORK_STATE', // to know when it is offline
  'VIBRATE', // haptic feedback
]
/** Up to Android 10 also for keeping a document where people find it. */
const earlierPermissions = ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']

/** The command line of Capacitor wants a newer Node than the project does, so both are fetched for this alone. */
function capacitor(...command) {
  const { status } = spawnSync(
    'npx',
    ['--yes', '-p', 'node@24', '-p', '@capacitor/cli@8.7.1', '-c', `cap ${command.join(' ')}`],
    {
      cwd: root,
      stdio: 'inherit',
      shell: process.platform === 'win32',
      env: {
        ...process.env,
        npm_config_ignore_scripts: 'false',
        npm_config_engine_strict: 'false',
        npm_config_loglevel: 'error',
      },
    },
  )
  if (status !== 0) process.exit(status ?? 1)
}

function edit(file, change) {
  const path = join(project, file)
  writeFileSync(path, change(readFileSync(path, 'utf8')))
}

/** Puts a line below another one, unless it is there already. */
function addBelow(line, added) {
  return (text) => {
    if (text.includes(added)) return text
    if (!text.includes(line)) throw new Error(`The generated project has changed: there is no "${line}"`)
    return text.replace(line, `${line}\n${added}`)
  }
}

/** Puts lines at the end of an element, in place of those of the last run. */
function fill(manifest, element, lines) {
  const [begin, end] = [`<!-- ours in ${element} -->`, `<!-- end of ours in ${element} -->\n`]
  return manifest
    .replace(new RegExp(`${begin}[^]*${end}`), '')
    .replace(`</${element}>`, () => `${[begin, ...lines].join('\n')}\n${end}</${element}>`)
}

/** Without these, Android 11 and later hide the camera from the app. */
const cameras = [
  '<queries>',
  ...['IMAGE_CAPTURE', 'VIDEO_CAPTURE'].map(
    (action) => `    <intent><action android:name="android.media.action.${action}" /></intent>`,
  ),
  '</queries>',
]

/** Links to this host open in the app; with paths only those that begin so. */
const linkFilter = (host, paths = []) => [
  '<intent-filter android:autoVerify="true">',
  '    <action android:name="android.intent.action.VIEW" />',
  '    <category android:name="android.intent.category.DEFAULT" />',
  '    <category android:name="android.intent.category.BROWSABLE" />',
  `    <data android:scheme="https" android:host="${host}" />`,
  ...paths.map((path) => `    <data android:pathPrefix="${path}" />`),
  '</intent-filter>',
]

/** What other apps may share into this one. */
const shareFilters = ['SEND', 'SEND_MULTIPLE'].flatMap((action) => [
  '<intent-filter>',
  `    <action android:name="android.intent.action.${action}" />`,
  '    <category android:name="android.intent.category.DEFAULT" />',
  ...['text', 'image', 'application'].map((type) => `    <data android:mimeType="${type}/*" />`),
  '</intent-filter>',
])

/** @param {Record<string, string>} settings */
function applySettings({ VITE_LINK_HOST: linkHost, VITE_WEBSITE: website, LINK_KEY: linkKey }) {
  if (linkHost && !linkKey) {
    console.error(`Links to ${linkHost} need LINK_KEY, the key of this app at the link service.`)
    process.exit(1)
  }
  const filters = [
    ...shareFilters,
    ...(linkHost ? linkFilter(linkHost) : []),
    // The website's other pages belong in the browser, also when the app itself opens them.
    ...(website
      ? linkFilter(new URL(website).host, ['/groupInvite', '/openPost', '/openRoute', '/integrationCallback'])
      : []),
  ]
  const key = `<meta-data android:name="io.branch.sdk.BranchKey" android:value="${linkKey}" />`
  const pushIcon =
    '<meta-data android:name="com.google.firebase.messaging.default_notification_icon" android:resource="@drawable/push_icon" />'
  const permission = (name, more = '') =>
    `<uses-permission android:name="android.permission.${name}"${more} />`
  const needed = [
    ...permissions.map((name) => permission(name)),
    ...earlierPermissions.map((name) => permission(name, ' android:maxSdkVersion="29"')),
  ]
  edit('app/src/main/AndroidManifest.xml', (manifest) => {
    let text = manifest.replace(/\s*android:roundIcon="[^"]*"/, '')
    text = addBelow('android:name=".MainActivity"', 'android:screenOrientation="portrait"')(text)
    text = addBelow('<application', 'android:requestLegacyExternalStorage="true"')(text)
    text = fill(text, 'activity', filters)
    text = fill(text, 'application', [pushIcon, ...(linkHost ? [key] : [])])
    return fill(text, 'manifest', [...needed, ...cameras])
  })
}

/** The package has the version of the app; the store wants a number beside it that rises with it. */
function applyVersion() {
  const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const [major, minor, patch] = version.split('.').map(Number)
  const code = (major * 1000 + minor) * 1000 + patch
  edit('app/build.gradle', (text) =>
    text
      .replace(/versionCode .*/, `versionCode ${code}`)
      .replace(/versionName .*/, `versionName "${version}"`),
  )
}

/** Sets what the plugins for signing in and for crash reports want of the build. */
function preparePlugins() {
  edit('variables.gradle', addBelow('ext {', '    rgcfaIncludeGoogle = true'))
  const crashReports = "classpath 'com.google.firebase:firebase-crashlytics-gradle:2.9.9'"
  edit('build.gradle', addBelow('    dependencies {', `        ${crashReports}`))
  const services = "apply plugin: 'com.google.gms.google-services'"
  edit('app/build.gradle', addBelow(services, "        apply plugin: 'com.google.firebase.crashlytics'"))
}

/** Our own sources, icon and first picture; of the generated pictures none stays. */
function addOurs() {
  const resources = join(main, 'res')
  for (const folder of readdirSync(resources)) {
    if (/^(drawable|mipmap)/.test(folder)) rmSync(join(resources, folder), { recursive: true })
  }
  cpSync(join(root, 'phone/android'), main, { recursive: true })
}

/** Adds the licence of Capacitor, in which the app runs on a phone. */
function addLicense() {
  const license = readFileSync(join(root, 'node_modules/@capacitor/android/LICENSE'), 'utf8')
  appendFileSync(join(main, 'assets/public/licenses.txt'), `\n## @capacitor/android\n\n${license}`)
}

/** The packager unpacks compressed files, and stumbles over those that are there already. */
function removeCompressed() {
  const assets = join(main, 'assets/public')
  for (const file of readdirSync(assets, { recursive: true, encoding: 'utf8' })) {
    if (/\.(gz|br)$/.test(file)) rmSync(join(assets, file))
  }
}

ensureDependencies()
const { loadEnv } = await import('vite')
await build({ logLevel: 'warn' })
if (!existsSync(project)) capacitor('add', 'android')
applySettings(loadEnv('production', root, ['VITE_', 'LINK_KEY']))
applyVersion()
preparePlugins()
addOurs()
capacitor('sync', 'android')
removeCompressed()
addLicense()
console.log(
  'The Android project is in android/. The Android SDK assembles the package: cd android && ./gradlew assembleRelease',
)
