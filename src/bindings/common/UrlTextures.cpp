/*
 * Loads pictures by key and shares one texture among all holders of a key. Load notes who waits,
 * counts a holder and then uses the texture in memory or fetches it from the skin, a copy on the
 * device or the web. A fetched picture passes through OnLoaded, which keeps or destroys it, and
 * Tell, which fills the waiting windows and informs scripts. All state is in s_entries. The
 * callbacks carry the key and look the entry up again, because Release may have erased it
 * meanwhile.
 */
#include "bindings/common/UrlTextures.h"

#include <filesystem>

#include "bindings/common/CommonBindings.h"
#include "bindings/ui/Component.h"
#include "client/config/BuildConfig.h"
#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/strings/Utf8.h"
#include "script/calls/CsCallLuaMgr.h"
#include "startup/update/ResSkinManager.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/ReleasedPictures.h"

namespace bindings {

std::map<std::string, UrlTextures::Entry> UrlTextures::s_entries;

std::string UrlTextures::CopyPath(const std::string& url) {
    // From "a/b.png?v=2" the name is "b.png?v=2" and the file "b.png". The query stays in the path
    // returned below, so another version gets another copy. Without a slash, npos + 1 is 0 and the
    // whole text is the name.
    const std::string name = url.substr(url.find_last_of('/') + 1), file = name.substr(0, name.find('?'));
    // Without a dot, find_last_of gives npos, and the minimum turns that into an empty ending,
    // which matches no picture.
    const std::string ending = engine::ToLower(file.substr(std::min(file.size(), file.find_last_of('.'))));
    for (const char* picture : {".png", ".jpg", ".jpeg", ".bmp", ".tga", ".gif", ".webp"})
        if (ending == picture && engine::File::StaysInside(name))
            return client::BuildConfig::GetWritePath() + "/" + name;
    // Any other name could be that of one of the client's own files.
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(url.data());
    return client::BuildConfig::GetWritePath() + "/pictures/" + core::Md5Util::GetBytesMd5({bytes, url.size()});
}

void UrlTextures::Load(const std::string& key, int mode, int findId, int index) {
    startup::ResSkinManager& skins = *startup::ResSkinManager::Instance;
    // Noted even when the texture is already here, since Tell serves only those on the list.
    if (findId > 0) s_entries[key].waiting.emplace_back(findId, index);
    if (mode == OfSkin && !skins.GetResSkinPathLocalOrUrl(key)) return;
    Entry& entry = s_entries[key];
    ++entry.holders;
    if (entry.texture && mode != Anew) return Tell(key);
    if (mode == OfSkin) {
        skins.LoadSkinTexture(key, [key](const std::string&, engine::Texture2D* texture) { OnLoaded(key, texture); });
        return;
    }
    // In the other modes the path stays empty, and Download gets no place for a copy.
    const std::string copy = mode == FromCopy || mode == Anew ? CopyPath(key) : "";
    if (mode != FromCopy || copy.empty() || !std::filesystem::exists(copy)) return Download(key, key, copy);
    core::HttpUtils::Instance->DownloadTexture(copy, [key, copy](const std::string&, engine::Texture2D* texture) {
        if (texture) return OnLoaded(key, texture);
        // Left in place, it would be found again by the next load and fail again.
        core::FileUtils::DeleteFile(copy);  // it is damaged
        Download(key, key, copy);
    });
}

void UrlTextures::Download(const std::string& key, const std::string& source, const std::string& copy) {
    core::HttpUtils::Instance->DownloadTexture(
        source, [key](const std::string&, engine::Texture2D* texture) { OnLoaded(key, texture); }, copy);
}

void UrlTextures::OnLoaded(const std::string& key, engine::Texture2D* texture) {
    const auto found = s_entries.find(key);
    const bool isWanted = found != s_entries.end() && found->second.holders > 0;
    // Loads of one key can overlap, and Anew fetches while a texture is held. The first texture
    // stays, as windows may be showing it, and the later one is destroyed.
    if (isWanted && !found->second.texture)
        found->second.texture = texture;
    else if (texture)
        engine::Destroy(texture);
    if (isWanted) Tell(key);
}

void UrlTextures::Tell(const std::string& key) {
    Entry& entry = s_entries[key];
    // The list is emptied before anyone is served, so each waiter is served once. After a failed
    // load the texture is null, and that is what the pictures get.
    for (const auto& [findId, index] : std::exchange(entry.waiting, {}))
        if (ui::UITexture* picture = Component<ui::UITexture>::Find(findId, index))
            picture->SetMainTexture(entry.texture.Get());
    // Scripts run here and may release the key, so `entry` mustn't be used after this call.
    script::CsCallLuaMgr::DoLoadTextureCompleteFunc(key);
}

void UrlTextures::Show(const std::string& key, int findId, int index) {
    const auto found = s_entries.find(key);
    if (found == s_entries.end() || !found->second.texture) return;
    if (ui::UITexture* picture = Component<ui::UITexture>::Find(findId, index))
        picture->SetMainTexture(found->second.texture.Get());
}

int UrlTextures::Width(const std::string& key) {
    const auto found = s_entries.find(key);
    return found != s_entries.end() && found->second.texture ? found->second.texture->Width() : 0;
}

int UrlTextures::Height(const std::string& key) {
    const auto found = s_entries.find(key);
    return found != s_entries.end() && found->second.texture ? found->second.texture->Height() : 0;
}

void UrlTextures::Release(const std::string& key, bool destroy) {
    const auto found = s_entries.find(key);
    if (found == s_entries.end()) return;
    Entry& entry = found->second;
    // This drops the waiters of all holders, not just of the one who leaves. With two holders the
    // texture then stays for the other; with one the entry goes.
    entry.waiting.clear();
    if (entry.holders > 1) {
        --entry.holders;
        return;
    }
    if (!destroy)
        ui::ReleasedPictures::Add(entry.texture);
    else if (entry.texture)
        engine::Destroy(entry.texture.Get());
    s_entries.erase(found);
}

void BindUrlTextures(script::Binder& binder) {
    auto c = binder.cls<UrlTextures>("luaBridge.UIBridge.UrlLoadTextureBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("LoadTextureByUrl", &UrlTextures::Load, 0, 0, 0);
    c.fn("SetTextureByUITexturenId", &UrlTextures::Show);
    c.fn("GetTextureWidthByUrl", &UrlTextures::Width);
    c.fn("GetTextureHeightByUrl", &UrlTextures::Height);
    c.fn("StopLoadCompleteByUrl", [](const std::string& key) { UrlTextures::Release(key, false); });
    c.fn("StopLoadAndDestoryByUrl", [](const std::string& key) { UrlTextures::Release(key, true); });
}

}  // namespace bindings
