// Builds the app into an Android project. The project is generated, so what we want of it is written here.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from './build.mjs'
import { ensureDependencies, root } from './dependencies.mjs'

/** Hosts whose links open in the app: the link service's, and the website's. */
const linkHosts = [
  process.env.VITE_LINK_HOST,
  process.env.VITE_WEBSITE && new URL(process.env.VITE_WEBSITE).host,
].filter(Boolean)

/** What features ask the phone for; each line has its feature behind it. */
const permissions = ['INTERNET']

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

function applySettings() {
  const path = join(root, 'android/app/src/main/AndroidManifest.xml')
  let manifest = readFileSync(path, 'utf8')
  const set = (pattern, text) => {
    manifest = manifest.replace(pattern, '').replace(...text)
  }
  set(/\s*android:screenOrientation="[^"]*"/, [
    'android:name=".MainActivity"',
    'android:name=".MainActivity"\n            android:screenOrientation="portrait"',
  ])
  set(/\s*<!-- links -->[\s\S]*?<!-- \/links -->/, ['</activity>', `${linkFilter()}\n        </activity>`])
  set(/\s*<uses-permission[^>]*\/>/g, [
    '</manifest>',
    `${permissions.map((name) => `\n    <uses-permission android:name="android.permission.${name}" />`).join('')}\n</manifest>`,
  ])
  writeFileSync(path, manifest)
}

const linkFilter = () =>
  linkHosts.length === 0
    ? ''
    : `<!-- links -->
            <intent-filter android:autoVerify="true">
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="https" />
${linkHosts.map((host) => `                <data android:host="${host}" />`).join('\n')}
            </intent-filter>
            <!-- /links -->`

ensureDependencies()
await build({ logLevel: 'warn' })
if (!existsSync(join(root, 'android'))) capacitor('add', 'android')
applySettings()
capacitor('sync', 'android')
console.log(
  'The Android project is in android/. The Android SDK assembles the package: cd android && ./gradlew assembleRelease',
)
