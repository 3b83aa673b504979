#pragma once

#include <string>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "engine/objects/Delegate.h"

namespace resource {

class ResInfo;

using DownloadCallback = engine::Delegate<void()>;
using ResultCallback = engine::Delegate<void(bool ok)>;

/// Knows what the package brought in packs, and what it didn't bring at all. Unpacks packs when one of their
/// resources is needed. Main thread only.
class UnpackManager : public core::Service<UnpackManager> {
    ENGINE_TYPE(UnpackManager);

public:
    /// Reads the package's description. The callback comes when that is done, well or not.
    virtual void BeginUnpack(DownloadCallback callback) = 0;
    /// Reads which resources are still to come from the description of an extension pack.
    virtual void LoadPackDesc(const std::string& path) = 0;
    /// The package, or what was downloaded since, has it.
    virtual bool IsResourceAvailable(const ResInfo& info) const = 0;
    /// True while it comes out of a pack: then nobody has to fetch it, and the caller asks again.
    virtual bool TryLoadFromPack(ResInfo& info, DownloadCallback callback = {}) = 0;
    /// Unpacks the package's scripts, unless they are there.
    virtual void PrepareLuaScripts(bool is64Bit, ResultCallback callback) = 0;

    /// A file that should be on the device is missing or broken. Scripts show the text, and the next start repairs
    /// the resources, once.
    static inline bool s_localFileError = false;
    static inline std::string s_localFileErrorMes;
    static void SetLocalFileError(std::string text);
    /// Has the next start repair the resources, and each further one until a repair has ended well.
    static void WishForRepair();
    /// Also where an earlier run has wished for it.
    static bool NeedsRepair();
    static void OnRepaired();

protected:
    UnpackManager() : Service(true, core::SingletonUpdateType::ePackageManager, core::ePackageManager) {}
};

}  // namespace resource
