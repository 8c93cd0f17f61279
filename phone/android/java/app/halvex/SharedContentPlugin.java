package app.halvex;

import android.content.ContentResolver;
import android.content.Intent;
import android.database.Cursor;
import android.net.Uri;
import android.provider.OpenableColumns;
import android.webkit.MimeTypeMap;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.util.ArrayList;
import java.util.Collections;
import java.util.List;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/** Hands over to the page what other apps share, with copies of the files: the right to read them soon ends. */
@CapacitorPlugin(name = "SharedContent")
public class SharedContentPlugin extends Plugin {

    private final ExecutorService copying = Executors.newSingleThreadExecutor();

    /** The copies of earlier starts have been sent or given up. */
    @Override
    public void load() {
        File[] copies = folder().listFiles();
        if (copies != null) for (File copy : copies) copy.delete();
    }

    /** Also called for the intent that started the app. */
    @Override
    protected void handleOnNewIntent(Intent intent) {
        boolean isShared = Intent.ACTION_SEND.equals(intent.getAction()) || Intent.ACTION_SEND_MULTIPLE.equals(intent.getAction());
        // Opened again from the list of recent apps, the app gets its last intent once more.
        boolean isOld = (intent.getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (!isShared || isOld) return;
        copying.execute(() -> {
            JSObject item = read(intent);
            getBridge().executeOnMainThread(() -> notifyListeners("shared", item, true));
        });
    }

    private JSObject read(Intent intent) {
        JSArray files = new JSArray();
        for (Uri uri : addresses(intent)) files.put(copy(uri));
        JSObject item = new JSObject();
        item.put("files", files);
        CharSequence text = intent.getCharSequenceExtra(Intent.EXTRA_TEXT);
        if (text != null) item.put("text", text.toString());
        return item;
    }

    private static List<Uri> addresses(Intent intent) {
        if (Intent.ACTION_SEND_MULTIPLE.equals(intent.getAction())) {
            ArrayList<Uri> uris = intent.getParcelableArrayListExtra(Intent.EXTRA_STREAM);
            return uris == null ? Collections.emptyList() : uris;
        }
        Uri uri = intent.getParcelableExtra(Intent.EXTRA_STREAM);
        return uri == null ? Collections.emptyList() : Collections.singletonList(uri);
    }

    /** A file that can't be read has no name, and the page leaves it out. */
    private JSObject copy(Uri uri) {
        JSObject file = new JSObject();
        ContentResolver resolver = getContext().getContentResolver();
        try {
            // Another app must not make this one read its own files.
            if (!ContentResolver.SCHEME_CONTENT.equals(uri.getScheme())) throw new IOException("Not shared content");
            String type = resolver.getType(uri);
            // The name comes from the other app: it is shown, never used as a path.
            File copy = File.createTempFile("shared", null, folder());
            try (InputStream in = resolver.openInputStream(uri); OutputStream out = new FileOutputStream(copy)) {
                if (in == null) throw new IOException("Nothing to read");
                byte[] bytes = new byte[65536];
                for (int count = in.read(bytes); count >= 0; count = in.read(bytes)) out.write(bytes, 0, count);
            }
            file.put("name", name(resolver, uri, type));
            file.put("type", type == null ? "" : type);
            file.put("path", copy.getAbsolutePath());
        } catch (IOException | RuntimeException error) {
            file.put("name", "").put("type", "").put("path", "");
        }
        return file;
    }

    private static String name(ContentResolver resolver, Uri uri, String type) {
        String name = "file";
        try (Cursor cursor = resolver.query(uri, new String[] { OpenableColumns.DISPLAY_NAME }, null, null, null)) {
            if (cursor != null && cursor.moveToFirst() && cursor.getString(0) != null) name = cursor.getString(0);
        }
        String extension = MimeTypeMap.getSingleton().getExtensionFromMimeType(type);
        return name.contains(".") || extension == null ? name : name + "." + extension;
    }

    private File folder() {
        File folder = new File(getContext().getCacheDir(), "shared");
        folder.mkdirs();
        return folder;
    }
}
