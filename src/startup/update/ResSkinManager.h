#pragma once

#include <optional>
#include <string>

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"
#include "startup/update/SkinVersionTable.h"

namespace engine {
class Texture2D;
}

namespace startup {

/// The pictures and videos that differ between the publisher's games.
///
/// A skin's files lie on the content server, and in the write folder once they were used. All paths that are
/// asked for are relative to the skin's folder; an answer is none without a skin, or where it hasn't the file.
/// Main thread only.
class ResSkinManager {
public:
    static constexpr core::OnDemand<ResSkinManager> Instance{};

    /// Chooses the skin of a game by the publisher's id for it, reads the table anew, and deletes stored files
    /// that are outdated. A failure is only logged.
    void init(const std::string& newKey);
    const std::optional<std::string>& SkinKey() const { return skinKey_; }

    std::optional<std::string> GetSkinName() const { return table_.GetSkinFolder(skinKey_); }
    std::optional<std::string> GetResSkinPath(const std::string& relativePath) const {
        return table_.GetVersionedPath(skinKey_, relativePath);
    }
    int GetResVersion(const std::string& relativePath) const { return table_.GetVersion(skinKey_, relativePath); }

    /// One of the two, or none: the stored file, or else where the content server has it.
    struct Location {
        std::optional<std::string> localPath, url;
    };
    Location ResolveSkinPath(const std::string& relativePath) const;
    std::optional<std::string> GetResSkinPathLocalOrUrl(const std::string& relativePath) const;

    // Both load the file where it isn't stored yet. False when there is none; nobody is called then.

    /// The texture is null after a failure.
    bool LoadSkinTexture(const std::string& relativePath,
                         engine::Delegate<void(const std::string& url, engine::Texture2D*)> onLoaded);
    /// Gets the path of the stored file, or the text of an error.
    bool FetchSkinVideo(const std::string& relativePath,
                        engine::Delegate<void(bool success, const std::string& path)> onFetched);
    /// Fetches it for a film of the interface. Without a file that stays as it is.
    void PlaySkinVideo(int findId, int index, const std::string& relativePath);

    /// Where the table is kept.
    static std::string SkinTablePath();

private:
    void DeleteOutdatedSkinFiles(const std::map<std::string, SkinResEntry>& oldEntries) const;

    std::optional<std::string> skinKey_;
    SkinVersionTable table_;
};

}  // namespace startup
