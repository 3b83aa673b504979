/*
 * Gives each part of the game an answer that does nothing, for a start without that part. Each
 * Nobody keeps one object of a local class, whose overrides are empty or return null, so the
 * caller needs no check before it calls.
 */
#include "client/global/GameParts.h"

#include "core/objects/Singleton.h"

namespace client {

OriginScene& OriginScene::Nobody() {
    // Made at the first call and kept until the program ends, so the reference can be held.
    static class : public OriginScene {
        void Init(engine::Node&) override {}
    } nobody;
    return nobody;
}

VoiceChat& VoiceChat::Nobody() {
    static class : public VoiceChat {
        // Null means no voices, so check it before use.
        std::shared_ptr<core::Singleton> Manager() override { return nullptr; }
    } nobody;
    return nobody;
}

DropMerge& DropMerge::Nobody() {
    static class : public DropMerge {
        void LoadDropMergeRes() override {}
    } nobody;
    return nobody;
}

ElementChecks& ElementChecks::Nobody() {
    static class : public ElementChecks {
        void Forget() override {}
    } nobody;
    return nobody;
}

AnimationEvents& AnimationEvents::Nobody() {
    static class : public AnimationEvents {
        void SetEventIdsValue(float) override {}
    } nobody;
    return nobody;
}

SceneSettings& SceneSettings::Nobody() {
    static class : public SceneSettings {
        void UseLogicCheck(bool) override {}
        void AttachCustomDepthTexture() override {}
    } nobody;
    return nobody;
}

CrashReports& CrashReports::Nobody() {
    static class : public CrashReports {
        void Start(const std::string&) override {}
        void SetUserId(const std::string&) override {}
    } nobody;
    return nobody;
}

}  // namespace client
