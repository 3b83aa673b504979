#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Value.h"
#include "resource/items/ResKind.h"

namespace core {
class QelmarStream;
}

namespace resource {

/// What is known of one resource before it is loaded, and where its file lies.
///
/// The table of resources and the loaded resource share it. Main thread only: whoever works on another
/// thread takes the paths along.
class ResInfo : public core::TrackedObject {
    ENGINE_TYPE(ResInfo);

public:
    /// The folder ends with "/".
    explicit ResInfo(std::string name = "", std::string folder = "", int version = 0, ResType kind = ResType::eTex,
                     std::int64_t size = 0, int id = 0);

    int m_ResID;
    ResType m_Type;
    int m_Version;  ///< of the file; 0 for one without versions
    std::int64_t m_Size;
    std::string m_OrgName;  ///< as stored
    std::string m_Url;      ///< the folder below the root
    std::string m_MD5 = "0";
    std::string m_ExtString;
    /// Means something else for each kind. A request may change it.
    int m_ResExr = 0;

    // The latest request's.
    engine::Value m_userData;
    int m_nPriority = 2;        ///< 0 to 5, 0 first
    bool m_bIsFirstRes = true;  ///< the package has it

    bool m_CheckCache = true, m_bFromServer = true;  ///< stand in ToString only

    /// In small letters in development runs.
    std::string name() const override { return ownName_ ? *ownName_ : m_OrgName; }
    void SetName(std::optional<std::string> name) override;

    void LoadFromStream(core::QelmarStream& stream);
    void WriteToStream(core::QelmarStream& stream) const;

    /// Folder, name and extension, plain or as a package with a key stores them.
    const std::string& GetShortPath();
    const std::string& GetChangedShortPath();
    const std::string& GetPath() { return m_bIsFirstRes ? GetChangedShortPath() : GetShortPath(); }
    /// Where it is loaded from, in the package or on the server. Stays as it is after the first call.
    const std::string& GetFullUrl();
    /// The same, behind a remote file server with something that no cache knows.
    std::string GetLoadUrl();
    std::string AddCacheBuster(const std::string& address) const;
    std::string GetRoot() const;

    /// An update of this resource alone has brought a newer file, whose size and sum the record doesn't know.
    bool IsUpdatedAlone() const { return OwnUpdate() > m_Version; }
    /// The file below the writable folder: of the record's version, or of the one that such an update has brought.
    std::string GetPackFilePath() const;
    /// Of that version, unless the record's is newer.
    std::string GetPackFilePathForVersion(int version) const;

    std::string ToString() const;

    /// The folders that hold what was downloaded and what the package brought. Each ends with "/".
    static inline std::string s_writableRoot, s_packageRoot;
    /// The record of the versions that the updates have left on the device.
    static std::string VersionRecordPath() { return s_writableRoot + "res_version.kq"; }

private:
    int OwnUpdate() const;
    std::string FileName() const { return name() + ResKindUtil::GetKindExtension(m_Type); }

    /// Most records are never loaded, so those that are keep these apart.
    struct Paths {
        std::string shortPath, full, changedUrl, changedShort;
    };
    Paths& Known();

    std::unique_ptr<Paths> paths_;
    std::unique_ptr<std::string> ownName_;  ///< where it isn't m_OrgName
};
using ResInfoPtr = std::shared_ptr<ResInfo>;

}  // namespace resource
