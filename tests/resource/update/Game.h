#pragma once

#include <optional>
#include <random>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "resource/packs/Device.h"
#include "resource/packs/PackDescription.h"
#include "resource/packs/PackFile.h"
#include "resource/update/ResUpdateManager.h"
#include "resource/update/Types.h"
#include "resource/update/VersionItem.h"

namespace resource {

/// A game with three versions of its resources, of which the package brings the first. Those from 2000 on are the
/// extension's, those from 3000 on lie in a pack. Each version has new files for some of the others.
namespace game {

constexpr int kFirst = 1001, kFirstExtra = 2001, kFirstPacked = 3001, kCount = 6;
constexpr int kNewExtra = 2999;  ///< only the descriptions of later versions know it

inline int FileVersion(int id, int version) {
    while (version > 1 && id % 3 != version % 3) --version;
    return version;
}

inline std::string Content(int id, int fileVersion) {
    std::mt19937 random(static_cast<unsigned>(id * 10 + fileVersion));
    std::string bytes(20'000, ' ');
    for (char& byte : bytes) byte = static_cast<char>(random());
    return bytes;
}

inline Row MakeRow(int id, int version) {
    const int own = FileVersion(id, version);
    return {id, own, "r" + std::to_string(id), Content(id, own)};
}

inline std::vector<Row> Rows(int version) {
    std::vector<Row> rows = {{1, version, "resinfo", "", "bytes/", "resinfo"}};
    for (int i = 0; i < kCount; ++i) {
        rows.push_back(MakeRow(kFirst + i, version));
        rows.push_back(MakeRow(kFirstExtra + i, version));
    }
    return rows;
}

inline void MakePackage() {
    std::filesystem::remove_all("package");
    engine::File::Write("package/bytes/resinfo.bytes", TableFile(Rows(1)));
    PackDescription description;
    description.missing.emplace();
    description.hasExtensionPack = true;
    for (const Row& row : Rows(1))
        if (row.id >= kFirstExtra)
            description.missing->push_back(row.id);
        else if (row.id >= kFirst)
            engine::File::Write("package/art/" + row.name + ".kq", row.content);
    description.packs = {{"packed", {}}};
    PackWriter pack("package/packed.zip", PACK_HEAD);
    for (int id = kFirstPacked; id < kFirstPacked + kCount; ++id) {
        pack.Add("art/r" + std::to_string(id), 1, ResType::eCustom, ToBytes(Content(id, 1)));
        description.packs[0].resources.push_back(id);
    }
    pack.Finish();
    engine::File::Write("package/pack_desc.kq", description.Write());
}

/// Puts the packs from one version to another on the server, and gives their line for the list. They have two
/// parts.
inline std::string PutPacks(ContentServer& server, const std::string& stem, int from, int to, int firstId) {
    VersionItem item{from, to, 0, {}};
    for (int part = 0; part < 2; ++part) {
        const std::string name =
            stem + std::to_string(from) + "to" + std::to_string(to) + "_" + std::to_string(part) + ".zip";
        PackWriter pack("made.zip", VERSION_DIFF_TAG);
        for (int i = part; i < kCount; i += 2)
            if (const Row row = MakeRow(firstId + i, to); row.version > from)
                pack.Add("art/" + row.name, row.version, ResType::eCustom, ToBytes(row.content), row.id);
        if (part == 1 && firstId == kFirst) {
            pack.Add("bytes/resinfo", to, ResType::eResInfo, TableFile(Rows(to)), 1);
            core::QelmarStream stream(engine::File::ReadBytes("package/pack_desc.kq"));
            PackDescription description = *PackDescription::Read(stream);
            description.missing->push_back(kNewExtra);
            pack.Add("pack_desc", to, ResType::eCustom, description.Write());
        }
        pack.Finish();
        const core::Bytes bytes = engine::File::ReadBytes("made.zip");
        server.Put(name, bytes);
        item.parts.push_back({core::Md5Util::GetBytesMd5(bytes), static_cast<std::int64_t>(bytes.size())});
        item.size += item.parts.back().size;
    }
    return item.Write() + "\n";
}

/// Everything that a server of version 3 has.
inline void PutAll(ContentServer& server) {
    server.Put("version_list_a_3.txt",
               ToBytes(PutPacks(server, "diff_a_", 2, 3, kFirst) + PutPacks(server, "diff_a_", 1, 3, kFirst)));
    server.Put("version_list_b_2.txt", ToBytes(PutPacks(server, "diff_b_", 0, 2, kFirstExtra)));
    server.Put("version_list_b_3.txt", ToBytes(PutPacks(server, "diff_b_", 2, 3, kFirstExtra)));
}

}  // namespace game

/// A device with the game on it, and its updates.
class Player {
public:
    explicit Player(int port) : device(port) {
        client::StartConfig::resVersion = 3;
        updates = device.Add<ResUpdateManager>();
        RegisterUpdateTypes();
    }
    ~Player() { updates = nullptr; }

    /// The error, or the answer as text: whether there is an update, its version, and whether it has a size.
    std::string Check(const std::vector<std::string>& names = {}, bool force = false) {
        std::string heard;
        updates->CheckResUpdate(
            [&](bool need, int version, int size) {
                heard = (need ? "update to " : "newest is ") + std::to_string(version) + (size > 0 ? "" : ", empty");
            },
            names, serverVersion, force, [&](const std::string& error) { heard = error; });
        EXPECT_TRUE(device.Until([&] { return !heard.empty(); }));
        return heard;
    }
    /// The error, or "done".
    std::string Update() {
        return End([this](auto... handlers) { updates->StartResUpdate(handlers...); });
    }
    std::string CheckExtra() {
        std::string heard;
        updates->CheckExtraUpdate(
            2,
            [&](bool need, int version, int size, int downloaded) {
                heard = (need ? "update to " : "newest is ") + std::to_string(version);
                extraKB = size;
                downloadedKB = downloaded;
            },
            3);
        EXPECT_TRUE(device.Until([&] { return !heard.empty(); }));
        return heard;
    }
    std::string UpdateExtra() {
        return End([this](auto... handlers) { updates->StartExtraUpdate(handlers...); });
    }

    /// Calls with handlers for success, progress and failure, and waits for the end.
    template <class Start>
    std::string End(Start start) {
        std::string heard;
        start(ResUpdateSuccessHandler([&] { heard = "done"; }),
              ResUpdateProgressHandler([&](int kind, float progress, int, float) {
                  EXPECT_GE(progress, 0);
                  EXPECT_LE(progress, 1);
                  kinds.insert(kind);
                  if (onProgress) onProgress();
              }),
              ResUpdateErrorHandler([&](const std::string& error) { heard = error; }));
        EXPECT_TRUE(device.Until([&] { return !heard.empty(); }));
        return heard;
    }

    /// What the loader would find for each resource of the table in use: empty when all is as it should be.
    static std::string Missing(int firstId = game::kFirst) {
        std::string missing;
        for (int id = firstId; id < firstId + game::kCount; ++id) {
            ResInfoPtr info = ResourceManager::Instance->GetResInfo(id);
            std::string path = info->GetPackFilePath();
            if (!std::filesystem::exists(path) && info->m_Version == 1) path = "package/art/" + info->m_OrgName + ".kq";
            if (!std::filesystem::exists(path))
                missing += "no " + path + " ";
            else if (engine::File::ReadText(path) != game::Content(id, info->m_Version))
                missing += "bad " + path + " ";
        }
        return missing;
    }

    Device device;
    std::shared_ptr<ResUpdateManager> updates;
    std::set<int> kinds;  ///< of progress
    std::function<void()> onProgress;
    int extraKB = 0, downloadedKB = 0;
    int serverVersion = 3;  ///< that the servers announce
};

}  // namespace resource
