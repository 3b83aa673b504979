#include "startup/update/PackDiff.h"

#include <algorithm>
#include <map>
#include <vector>

#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "script/state/ScriptPack.h"

namespace startup {

using script::PackEntry;
using script::ScriptPackReader;

namespace {

struct Piece {
    std::string key;
    const PackEntry* entry;
    ScriptPackReader* pack;
};

std::vector<Piece> WantedPieces(ScriptPackReader& pack, const PackDiff::FileKeys& files) {
    std::vector<Piece> pieces;
    std::string dropped;  // a line of the log for each could be thousands at once
    for (const PackEntry& entry : pack.Entries()) {
        if (files.contains(entry.Key()))
            pieces.push_back({entry.Key(), &entry, &pack});
        else
            dropped += "no :" + entry.Key() + "\n";
    }
    if (!dropped.empty()) engine::Log::Info(dropped);
    return pieces;
}

void Write(const std::vector<Piece>& pieces, const std::string& path) {
    script::ScriptPackWriter writer(path, pieces.size());
    for (const Piece& piece : pieces) writer.Add(*piece.entry, piece.pack->ReadStored(*piece.entry));
    writer.Finish();
}

}  // namespace

std::string PackDiff::WriteFileList(const std::string& path) {
    const ScriptPackReader pack(path);
    std::string text;
    for (const PackEntry& entry : pack.Entries()) text += entry.Key().substr(1) + "\n";
    return text;
}

PackDiff::FileKeys PackDiff::ParseFileList(std::string_view text) {
    FileKeys files;
    for (const std::string& line : data::ConvertUtil::Split(text, "\r\n", true)) files.insert("/" + line);
    return files;
}

void PackDiff::Make(const std::string& oldPack, const std::string& newPack, const std::string& difference) {
    ScriptPackReader older(oldPack), newer(newPack);
    std::map<std::string, const PackEntry*> olderEntries;
    for (const PackEntry& entry : older.Entries()) olderEntries[entry.Key()] = &entry;
    std::vector<Piece> changed;
    for (const PackEntry& entry : newer.Entries()) {
        const auto found = olderEntries.find(entry.Key());
        if (found == olderEntries.end() || found->second->rawLength != entry.rawLength ||
            !std::ranges::equal(older.ReadStored(*found->second), newer.ReadStored(entry)))
            changed.push_back({entry.Key(), &entry, &newer});
    }
    Write(changed, difference);
}

void PackDiff::Apply(const std::string& oldPack, const std::string& difference, const FileKeys& files,
                     const std::string& newPack) {
    ScriptPackReader changed(difference), older(oldPack);
    std::vector<Piece> pieces;
    // Where both have a file, the first one's counts.
    std::ranges::set_union(WantedPieces(changed, files), WantedPieces(older, files), std::back_inserter(pieces), {},
                           &Piece::key, &Piece::key);
    Write(pieces, newPack);
}

}  // namespace startup
