/*
 * Keeps typed values by key in a map and stores them as one text file. The public functions reach
 * the map through GetStore, which reads the file on first use and again once the persistent folder
 * has another path. Setting and deleting alter the map and mark it changed; Save then writes the
 * whole map in one go and takes the mark away after the write has succeeded. Values of all kinds
 * are held as text beside a kind letter, which the getters check before they parse.
 */
#include "engine/host/Preferences.h"

#include <filesystem>
#include <map>
#include <vector>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"

namespace engine::Preferences {
namespace {

// The letter starts the entry's line in the file, so changing one here would make entries already
// stored count as another kind.
enum Kind : char { kText = 't', kInteger = 'i', kNumber = 'n' };
struct Entry {
    char kind;
    std::string text;
};
struct Store {
    std::string path;
    std::map<std::string, Entry, std::less<>> entries;
    bool changed = false;
};

// A character and its letter stand at the same place in both. Tab and newline need this because
// Read splits the file at them, the backslash because it starts an escape.
constexpr std::string_view kEscaped = "\\\n\t", kLetters = "\\nt";

std::string Escape(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        std::size_t place = kEscaped.find(c);
        if (place != std::string_view::npos) escaped += '\\';
        escaped += place == std::string_view::npos ? c : kLetters[place];
    }
    return escaped;
}

// Takes back what Escape did: a backslash and an n become a newline. A letter that isn't in
// kLetters stands for itself.
std::string Unescape(std::string_view escaped) {
    std::string text;
    for (std::size_t i = 0; i < escaped.size(); ++i) {
        std::size_t place =
            escaped[i] == '\\' && ++i < escaped.size() ? kLetters.find(escaped[i]) : std::string_view::npos;
        // The condition above has already stepped past a backslash, so i reaches the size just
        // when that was the last character. This has to come before the next line reads
        // escaped[i].
        if (i == escaped.size()) throw DataError("it ends within a value");
        text += place == std::string_view::npos ? escaped[i] : kEscaped[place];
    }
    return text;
}

/// A line for each entry: its kind, its key, a tab and its text. The last line is their number.
std::string Write(const Store& store) {
    // An integer 7 under the key volume gives the line "ivolume", tab, "7", and as the only entry
    // it is followed by the line "1".
    std::string file;
    for (const auto& [key, entry] : store.entries)
        file.append(1, entry.kind).append(Escape(key)).append("\t").append(Escape(entry.text)).append("\n");
    return file + std::to_string(store.entries.size()) + "\n";
}

void Read(std::string_view file, Store& store) {
    for (;;) {
        std::size_t end = file.find('\n'), tab = file.find('\t');
        if (end == std::string_view::npos) throw DataError("its end is missing");
        // The line with the number has no tab. Then tab is npos, the greatest value there is, and
        // the loop ends with that line still in file.
        if (tab > end) break;
        // Without this, tab - 1 below would wrap around to a huge length.
        if (tab == 0) throw DataError("an entry has no key");
        // For "ivolume", tab, "7", tab is 7 and end is 9: the key is the 6 characters from 1, the
        // text the 1 character from 8.
        store.entries[Unescape(file.substr(1, tab - 1))] = {file[0], Unescape(file.substr(tab + 1, end - tab - 1))};
        file.remove_prefix(end + 1);
    }
    // Finds lines lost from the middle. A key that stands there twice fails too if both were
    // counted, since the map holds it once.
    if (ParseNumber<std::uint64_t>(file) != store.entries.size()) throw DataError("entries are missing");
}

Store& GetStore() {
    static Store& store = *new Store;
    std::string path = Application::PersistentFolder() + "/" + kFile;
    if (store.path == path) return store;
    // The path is set before the file is read, so a missing or broken file isn't tried again at
    // the next call.
    store = Store{.path = path, .entries = {}};
    if (!std::filesystem::exists(path)) return store;
    try {
        Read(File::ReadText(path), store);
    } catch (const std::exception& error) {
        // Read may have stored some entries before it threw.
        store.entries.clear();
        std::error_code ignored;
        std::filesystem::rename(path, path + ".broken", ignored);
        Log::Error("The preferences start anew; the old ones are kept as " + path + ".broken: " + error.what());
    }
    return store;
}

// The pointer leads into the map and holds until the entry is erased or the store replaced, so
// callers copy from it at once.
const Entry* Find(std::string_view key) {
    const Store& store = GetStore();
    auto found = store.entries.find(key);
    return found == store.entries.end() ? nullptr : &found->second;
}

void Set(std::string_view key, Entry entry) {
    Store& store = GetStore();
    store.entries.insert_or_assign(std::string(key), std::move(entry));
    store.changed = true;
}

}  // namespace

bool Has(std::string_view key) {
    return Find(key);
}

std::string GetText(std::string_view key, std::string_view fallback) {
    const Entry* entry = Find(key);
    return entry && entry->kind == kText ? entry->text : std::string(fallback);
}
std::int64_t GetInteger(std::string_view key, std::int64_t fallback) {
    const Entry* entry = Find(key);
    return entry && entry->kind == kInteger ? ParseNumber<std::int64_t>(entry->text).value_or(fallback) : fallback;
}
// Takes integers too: after SetInteger with 3 this gives 3.0, while GetInteger gives its fallback
// for what SetNumber stored.
double GetNumber(std::string_view key, double fallback) {
    const Entry* entry = Find(key);
    return entry && entry->kind != kText ? ParseNumber<double>(entry->text).value_or(fallback) : fallback;
}

void SetText(std::string_view key, std::string_view value) {
    Set(key, {kText, std::string(value)});
}
void SetInteger(std::string_view key, std::int64_t value) {
    Set(key, {kInteger, std::to_string(value)});
}
void SetNumber(std::string_view key, double value) {
    Set(key, {kNumber, ToText(value)});
}

void Delete(std::string_view key) {
    Store& store = GetStore();
    auto found = store.entries.find(key);
    if (found == store.entries.end()) return;
    store.entries.erase(found);
    store.changed = true;
}

void DeleteAll() {
    Store& store = GetStore();
    store.entries.clear();
    store.changed = true;
}

void Save() {
    Store& store = GetStore();
    if (!store.changed) return;
    try {
        File::Write(store.path, Write(store));
        store.changed = false;
    } catch (const FileError& error) {
        Log::Error(error.what());
        // The details go to the log; the caller gets this general message, and changed stays true,
        // so a later Save tries again.
        throw Error("Could not store preference value");
    }
}

}  // namespace engine::Preferences
