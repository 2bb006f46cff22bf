package app.ruvelo.tolvane

import android.net.Uri
import java.io.File
import java.io.FileOutputStream

/** At every moment, also when the battery ends, the file holds the old text or the new one, whole. */
internal fun replaceFile(address: String, text: String) {
  val file = File(checkNotNull(Uri.parse(address).path))
  file.parentFile?.mkdirs()
  val successor = File("${file.path}.new")
  FileOutputStream(successor).use { stream ->
    stream.write(text.toByteArray())
    stream.fd.sync()
  }
  check(successor.renameTo(file)) { "${successor.name} could not take its place" }
}
