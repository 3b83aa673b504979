#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "core/stream/Bytes.h"
#include "resource/items/ResourceItem.h"
#include "resource/questions/UnpackManager.h"

namespace resource {

class UnpackChannel;

/// The unpack manager itself.
class PackService : public UnpackManager {
public:
    PackService();
    ~PackService() override;

    void BeginUnpack(DownloadCallback callback) override;
    void LoadPackDesc(const std::string& path) override;
    bool IsResourceAvailable(const ResInfo& info) const override;
    bool TryLoadFromPack(ResInfo& info, DownloadCallback callback = {}) override;
    void PrepareLuaScripts(bool is64Bit, ResultCallback callback) override;

    /// It lies in a pack that isn't unpacked yet. Otherwise it should be on the device, which is logged where it
    /// isn't.
    bool NeedUnpackForRes(ResInfo& info, std::string& packName) const;
    /// It isn't left to the extension pack.
    bool IsResIdAvailable(int id) const { return !extraResources_.contains(id); }
    /// The pack that would be unpacked if the resource were needed now; empty for none.
    std::string PackOf(int id) const;
    /// What came out of the packs is gone from the device, and comes out of them again.
    void ForgetUnpacked() { unpacked_.clear(); }
    /// The callback comes when the pack has ended, well or not: at once where it has already.
    void RequestUnpack(const std::string& packName, DownloadCallback callback = {});
    /// False also logs each file that isn't there.
    bool CheckPackFilesExist(const std::string& packName) const;
    /// Puts the files of a pack into a folder. False for another kind of file.
    static bool UnpackPackStream(core::QelmarStream& pack, const std::string& folder, bool plainNames);

    void InitSingleton() override;
    void UnInitSingleton() override;
    void UpdateForCreate(float time, float deltaTime) override;

private:
    enum class eUnpackState {
        eNone,
        eLoadUnpackConfig,
        eLoadingUnpackConfig,
        eLoadFirstResConfig,     ///< never comes
        eLoadingFirstResConfig,  ///< nor does this one
        eWaitingUnpack,
        eDone
    };
    using Callbacks = std::vector<DownloadCallback>;

    void LoadUnpackConfig();
    void OnUnpackConfigLoaded(const StreamPtr& stream);
    bool StartOnFreeChannel(const std::string& packName);
    void StartNextWaitingUnpack();
    void OnPackEnded(const std::string& packName);
    void LoadScripts();
    void OnScriptsLoaded(const StreamPtr& stream);

    eUnpackState state_ = eUnpackState::eNone;
    Callbacks beginCallbacks_;  ///< wait for the description
    std::vector<std::unique_ptr<UnpackChannel>> channels_;

    std::vector<std::string> packNames_;                   ///< by their numbers
    std::unordered_map<int, std::size_t> packOfResource_;  ///< the pack's number, by the resource's id
    std::unordered_set<int> extraResources_;               ///< the package doesn't bring them

    std::map<std::string, Callbacks> unpacking_;
    std::vector<std::pair<std::string, Callbacks>> waiting_;
    std::set<std::string> unpacked_;

    std::string luaZipPath_;  ///< empty when nothing waits for it
    ResultCallback luaCallback_;
};

}  // namespace resource
