#include "bindings/client/ClientBindings.h"
#include "client/files/FileUtilBridge.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"

namespace bindings {

using script::Need;

namespace {

namespace F = core::FileUtils;
using core::SharedBytes;

std::string CombinePath(const std::string& first, const std::string& second) {
    return F::CombinePath(first, second);
}
std::vector<std::string> FindFile(const std::string& folder, const std::string& pattern) {
    return F::FindFile(folder, pattern);
}
SharedBytes ReadFile(const std::string& path) {
    std::optional<core::Bytes> bytes = F::ReadFile(path);
    return bytes ? std::make_shared<core::Bytes>(std::move(*bytes)) : nullptr;
}
template <auto create>
bool CreateFile(const std::string& folder, const std::string& name, const SharedBytes& bytes) {
    return create(folder, name, Need(bytes));
}
bool AppendFile(const std::string& folder, const std::string& name, const SharedBytes& bytes) {
    return F::AppendFile(folder, name, Need(bytes));
}
std::string BytesToBase64String(const SharedBytes& bytes) {
    return F::BytesToBase64String(Need(bytes));
}

/// What both classes have.
template <auto create, class T>
void BindCommon(script::Class<T>& c) {
    c.fn("FindFile", &FindFile);
    c.fn("ReadFile", &ReadFile);
    c.fn("CreateFile", &CreateFile<create>);
    c.fn("AppendFile", &AppendFile);
    c.fn("CombinePath", &CombinePath);
    c.fn("DeleteFile", &F::DeleteFile);
    c.fn("CopyFileOrDirectory", &F::CopyFileOrDirectory);
    c.fn("GetTimeUrl", &F::GetTimeUrl);
    c.ctor();
}

struct FileUtilObject {};
struct FileUtilsObject {};

}  // namespace

void BindFiles(script::Binder& binder) {
    auto c = binder.cls<FileUtilsObject>("CCore.Util.FileUtils", script::kNilIsFalse);
    BindCommon<&F::CreateFile>(c);
    c.fn("LogUnitPath", &F::LogUnitPath);
    c.fn("EnsureDirectory", &F::EnsureDirectory);
    c.fn("CopyFile", &F::CopyFile);
    c.fn("ReadFileToBase64", &F::ReadFileToBase64);
    c.fn("Base64StringToBytes", &F::Base64StringToBytes);
    c.fn("BytesToBase64String", &BytesToBase64String);
    c.fn("CreateEmptyPath", &F::CreateEmptyPath);
    c.fn("DeletePath", &F::DeletePath);
    c.fn("DeletePathFiles", &F::DeletePathFiles);
    c.fn("DeletePathAndCurr", &F::DeletePathAndCurr);
    c.fn("ReName", &F::ReName);

    namespace U = client::FileUtilBridge;
    auto u = binder.cls<FileUtilObject>("luaBridge.utils.FileUtilBridge");
    BindCommon<&U::CreateFile>(u);
    u.fn("GetFileMd5", &U::GetFileMd5);
    u.fn("GetAllLuaMD5", &U::GetAllLuaMD5);
    u.fn("InitAllLuaMD5", &U::InitAllLuaMD5);
    u.fn("GetChangedLuaFile", &U::GetChangedLuaFile);
    u.fn("EnsureDir", &U::EnsureDir);
    u.fn("CommonPathSpliter", &U::CommonPathSpliter);
    u.fn("FindFileLua", &U::FindFileLua);
    u.fn("CreateEmptyPath", &U::CreateEmptyPath);
    u.fn("DeletePath", &U::DeletePath);
    u.fn("DeletePathAndCurr", &U::DeletePathAndCurr);
    u.fn("ReadAllText", &U::ReadAllText);
    u.fn("WriteAllText", &U::WriteAllText);
}

}  // namespace bindings
