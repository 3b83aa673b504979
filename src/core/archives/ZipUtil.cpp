/*
 * Writes and unpacks ZIP archives through libzip. For writing, an Archive collects entries that
 * only refer to files or bytes, and Finish reads, compresses and stores them; until then the
 * sources must stay as they are. For unpacking, a file or a block of memory is opened as a zip_t,
 * and ExtractAll walks through its entries for both. Failures become exceptions, and destructors
 * close what is still open.
 */
#include "core/archives/ZipUtil.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <memory>

#include <zip.h>

#include "core/files/FileUtils.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace core {

namespace fs = std::filesystem;

namespace {

/// An archive that is being written. Finish puts it in its place.
class Archive {
public:
    Archive(const std::string& path, int level) : path_(path), level_(level) {
        if (fs::path folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder);
        int code = 0;
        zip_ = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
        if (!zip_) throw engine::FileError("can't make the archive " + path);
    }
    Archive(const Archive&) = delete;
    // Runs with an open handle when something was thrown before Finish was done, or after an empty
    // archive. Discarding writes nothing to the path.
    ~Archive() {
        if (zip_) zip_discard(zip_);
    }

    /// The file is read by Finish.
    void AddFile(const std::string& name, const std::string& file) {
        Add(name, zip_source_file(zip_, file.c_str(), 0, -1));
    }
    /// So are the bytes.
    void AddBytes(const std::string& name, const Bytes& bytes) {
        // The last argument tells the library not to free the bytes. They stay the caller's and
        // must live until Finish.
        Add(name, zip_source_buffer(zip_, bytes.data(), bytes.size(), 0));
    }

    void Finish() {
        if (zip_get_num_entries(zip_, 0) == 0) {  // the library writes no archive without entries
            // The end record of a ZIP file, which is valid alone: 4 bytes of signature and 18
            // zeros, 22 in all.
            engine::File::Write(path_, std::string("PK\5\6").append(18, '\0'));
            return;
        }
        // Missing or unreadable source files show up only here. After a failure the handle is
        // still open, so it is cleared only on success and otherwise left to the destructor.
        if (zip_close(zip_) != 0) Fail();
        zip_ = nullptr;
    }

private:
    void Add(const std::string& name, zip_source_t* source) {
        // Once added, the source belongs to the archive. If adding fails it is still ours and has
        // to be freed.
        zip_int64_t added = source ? zip_file_add(zip_, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
        if (added < 0) {
            zip_source_free(source);
            Fail();
        }
        auto index = static_cast<zip_uint64_t>(added);
        // Level 0 or less stores without compression; above 9 counts as 9.
        zip_set_file_compression(zip_, index, level_ > 0 ? ZIP_CM_DEFLATE : ZIP_CM_STORE,
                                 static_cast<zip_uint32_t>(std::clamp(level_, 0, 9)));
        zip_file_set_mtime(zip_, index, std::time(nullptr), 0);
    }
    // The message is put together while zip_ is still open, before the destructor can discard it.
    [[noreturn]] void Fail() { throw engine::FileError("can't write " + path_ + ": " + zip_strerror(zip_)); }

    std::string path_;
    int level_;
    zip_t* zip_;
};

struct Closer {
    // Archives under this deleter are opened for reading, so there are no changes to lose.
    void operator()(zip_t* zip) const { zip_discard(zip); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};
using Zip = std::unique_ptr<zip_t, Closer>;

void ExtractEntry(zip_t* zip, zip_uint64_t index, const fs::path& path) {
    std::unique_ptr<zip_file_t, Closer> entry(zip_fopen_index(zip, index, 0));
    if (!entry) throw engine::DataError("can't unpack " + path.string() + ": " + zip_strerror(zip));
    engine::File::Writer writer(path);
    Bytes buffer(64 * 1024);
    zip_int64_t got;
    // Unpacks in pieces of 64 KiB, so the size of an entry doesn't matter for memory. The loop
    // ends both at the end of the data (0) and on an error (below 0), hence the test after it.
    while ((got = zip_fread(entry.get(), buffer.data(), buffer.size())) > 0)
        writer.Write({buffer.data(), static_cast<std::size_t>(got)});
    if (got < 0) throw engine::DataError("can't unpack " + path.string() + ": " + zip_file_strerror(entry.get()));
    writer.Finish(false);
}

void ExtractAll(zip_t* zip, double length, const fs::path& folder, bool overwrite,
                const engine::Delegate<void(float)>& onProgress) {
    // libzip takes an empty file for an archive without entries. The length is also the divisor
    // for the progress below.
    if (length == 0) throw engine::DataError("an archive without content");  // good enough for the library
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(zip, 0));
    double processed = 0;
    for (zip_uint64_t i = 0; i < count; ++i) {
        zip_stat_t info;
        if (zip_stat_index(zip, i, 0, &info) != 0) throw engine::DataError(zip_strerror(zip));
        // Done before the checks, so that they judge the same name the path is made of.
        const std::string name = FileUtils::NormalizeSlashes(info.name);
        const fs::path path = folder / name;
        if (!engine::File::StaysInside(name))
            engine::Log::Warning("an archive's entry leaves its folder: " + name);
        else if (name.ends_with('/'))
            fs::create_directories(path);
        else if (overwrite || !fs::exists(path))
            ExtractEntry(zip, i, path);
        // Skipped entries count too. The sizes leave out the archive's headers, so the sum falls
        // short of the length: entries of 600 and 300 bytes in an archive of 1000 report 0.6 and
        // 0.9, and the call after the loop reports 1.
        processed += static_cast<double>(info.comp_size);
        onProgress(static_cast<float>(processed / length));
    }
    if (count > 0) engine::File::Flush(folder.empty() ? "." : folder);
    onProgress(1);
}

}  // namespace

void ZipUtil::ZipFile(const std::string& file, const std::string& archive, int level) {
    // Tested before the Archive is made, whose constructor already creates folders.
    if (!fs::is_regular_file(file)) throw engine::FileError("指定要压缩的文件: " + file + " 不存在!");
    Archive zip(archive, level);
    zip.AddFile(fs::path(file).filename().string(), file);
    zip.Finish();
}

void ZipUtil::ZipDirectory(const std::string& folder, const std::string& archive,
                           const engine::Delegate<void(const std::string&)>& onEntry,
                           const std::set<std::string>& excluded) {
    Archive zip(archive, kLevel);
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = entry.path().lexically_relative(folder).string();
        // Looks for the last dot or slash, so a dot in a folder's name doesn't count: "a.b/readme"
        // has no extension, "a/x.tar.gz" has ".gz". The excluded ones must include the dot.
        const std::size_t dot = name.find_last_of("./");
        const bool hasExtension = dot != name.npos && name[dot] == '.';
        // Folders get no entry of their own, though their files do, so empty ones are lost.
        if (entry.is_directory() || (hasExtension && excluded.contains(name.substr(dot)))) continue;
        zip.AddFile(name, entry.path().string());
        // Tells that the entry is listed; its content is compressed later, in Finish.
        onEntry(name);
    }
    zip.Finish();
}

void ZipUtil::ZipEntries(const std::string& archive, const std::map<std::string, Bytes>& entries, int level) {
    Archive zip(archive, level);
    // The bytes aren't copied here; the caller's map holds them until Finish is through.
    for (const auto& [name, bytes] : entries) zip.AddBytes(name, bytes);
    zip.Finish();
    engine::Log::Info(archive + ".zip generating is complete!");
}

void ZipUtil::UnzipFile(const std::string& archive, const std::string& folder, bool overwrite,
                        const engine::Delegate<void(float)>& onProgress) {
    int code = 0;
    Zip zip(zip_open(archive.c_str(), ZIP_RDONLY, &code));
    // A file that can't be opened is a FileError; anything else that stops the library counts as
    // broken data.
    if (!zip && (code == ZIP_ER_NOENT || code == ZIP_ER_OPEN)) throw engine::FileError("can't open " + archive);
    if (!zip) throw engine::DataError("no good archive: " + archive);
    ExtractAll(zip.get(), static_cast<double>(fs::file_size(archive)), folder, overwrite, onProgress);
}

void ZipUtil::UnzipStream(std::span<const std::uint8_t> archive, const std::string& folder, bool overwrite,
                          const engine::Delegate<void(float)>& onProgress) {
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
    Zip zip(source ? zip_open_from_source(source, ZIP_RDONLY, nullptr) : nullptr);
    if (!zip) {
        // An opened archive owns its source, but after a failure it is still ours. Freeing null
        // does nothing.
        zip_source_free(source);
        throw engine::DataError("no good archive");
    }
    ExtractAll(zip.get(), static_cast<double>(archive.size()), folder, overwrite, onProgress);
}

}  // namespace core
