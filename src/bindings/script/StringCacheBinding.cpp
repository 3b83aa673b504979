/*
 * Declares the functions and fields of script::StringCacheBridge to scripts as one library. Each
 * entry passes the bridge's own member on without a wrapper, so the cached strings and the rules
 * for them stay in the bridge.
 */
#include "bindings/script/ScriptBindings.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "script/state/StringCacheBridge.h"

namespace bindings {

void BindStringCache(script::Binder& binder) {
    using S = script::StringCacheBridge;
    auto c = binder.lib("luaBridge.EngineBridge.StringCacheBridge");
    // Scripts depend on the quoted names, so these must stay when a C++ member is renamed.
    c.fn("GetString", &S::GetString);
    c.fn("GetStringFromArr", &S::GetStringFromArr);
    c.fn("GetStringId", &S::GetStringId);
    c.fn("AddString", &S::AddString);
    c.fn("AddStringToArr", &S::AddStringToArr);
    c.fn("AddStringToId", &S::AddStringToId);
    c.fn("RemoveString", &S::RemoveString);
    c.fn("RemoveStringFromArr", &S::RemoveStringFromArr);
    c.fn("RemoveStringToId", &S::RemoveStringToId);
    c.fn("TestStr", &S::TestStr);
    c.var("s_cacheStr", &S::s_cacheStr);
    c.var("s_cacheStrArr", &S::s_cacheStrArr);
    c.var("s_cacheStrToId", &S::s_cacheStrToId);
    c.var("useStringArr", &S::useStringArr);
}

}  // namespace bindings
