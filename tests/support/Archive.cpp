/*
 * Packs the entries with libzip into a file in a temporary folder and returns its bytes, or an
 * empty string if the file can't be read.
 */
#include "support/Archive.h"

#include <zip.h>

#include "engine/Files.h"
#include "support/TempDir.h"

std::string archive(const std::vector<ArchiveEntry>& entries) {
  TempDir dir;
  const auto file = dir.path + "a.zip";
  zip_t* zip = zip_open(file.c_str(), ZIP_CREATE, nullptr);
  for (auto& entry : entries) {
    // The content isn't copied, so the entries have to live until zip_close, which reads them and
    // writes the file.
    const auto source = zip_source_buffer(zip, entry.content.data(), entry.content.size(), 0);
    const auto index = zip_file_add(zip, entry.name.c_str(), source, ZIP_FL_ENC_UTF_8);
    // Unix keeps the file mode in the upper 16 bits: 0100644 becomes 0x81A40000.
    zip_file_set_external_attributes(zip, zip_uint64_t(index), 0, ZIP_OPSYS_UNIX, entry.mode << 16);
  }
  zip_close(zip);
  return Files::read(file).value_or("");
}
