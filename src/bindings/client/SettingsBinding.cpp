#include "bindings/client/ClientBindings.h"
#include "client/config/ChatCacheUtil.h"
#include "client/config/SettingBridge.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"

namespace bindings {

using script::Need;

namespace {

namespace SettingBridge = client::SettingBridge;
namespace C = client::ChatCacheUtil;
using Text = std::optional<std::string>;

struct SettingBridgeObject {};
struct ChatCacheObject {};
constexpr const char* kCachePath = "/cc/";

void SetValue(const Text& key, const Text& value) {
    SettingBridge::SetValue(Need(key), Need(value));
}
std::string ReadValue(const Text& key) {
    return SettingBridge::ReadValue(Need(key));
}

/// Scripts pass the two words of an id as a list, the low one first.
using Words = std::vector<std::uint32_t>;
core::LongValue Id(const Words& words) {
    if (words.size() < 2) throw engine::ArgumentError("an id has two words");
    return {words[0], words[1]};
}

void LoadCache(const Words& first, const Words& second, int number) {
    C::LoadCache(Id(first), Id(second), number);
}
void AddCache(const Words& first, const Words& second, const std::string& message) {
    C::AddCache(Id(first), Id(second), message);
}
void DeleteCache(const Words& first, const Words& second) {
    C::DeleteCache(Id(first), Id(second));
}
void AddChannelCache(const Words& id, int x, int y, int z) {
    C::AddChannelCache(Id(id), x, y, z);
}
std::string GetChannelCache(const Words& id) {
    return C::GetChannelCache(Id(id));
}
/// For scripts an empty text is no message.
std::string DecodeStr(const std::string& numbers) {
    if (numbers.empty()) throw engine::DataError("no numbers of bytes");
    return C::DecodeStr(numbers);
}

}  // namespace

void BindSettings(script::Binder& binder) {
    auto s = binder.cls<SettingBridgeObject>("luaBridge.utils.SettingBridge", script::kNilIsFalse);
    s.fn("SetValue", &SetValue);
    s.fn("ReadValue", &ReadValue);
    s.ctor();

    auto c = binder.cls<ChatCacheObject>("CCore.ChatCacheUtil");
    c.fn("ClearCache", &C::ClearCache);
    c.fn("LoadCache", &LoadCache);
    c.fn("AddCache", &AddCache);
    c.fn("AddChannelCache", &AddChannelCache);
    c.fn("GetChannelCache", &GetChannelCache);
    c.fn("DeleteCache", &DeleteCache);
    c.fn("EecodeStr", &C::EecodeStr);
    c.fn("DecodeStr", &DecodeStr);
    c.ctor();
    c.num("CacheLineMax", C::CacheLineMax);
    c.var("CachePath", &kCachePath);
}

}  // namespace bindings
