/*
 * Compares installed versions with those of the start configuration and offers a restart if one is
 * behind. The base class runs the question, and HasNews in the derived classes picks the version.
 * Without news the step finishes at once; with news it stays open, as the restart ends the run.
 */
#include "startup/chain/RecheckStep.h"

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "core/device/CodePatchBootstrap.h"

namespace startup {

using client::BuildConfig;
using client::StartConfig;

void RecheckStep::Start() {
    if (!HasNews()) return Finish();
    SendClick(100);
    Screen().ShowRestartForUpdateAlert(On(&RecheckStep::OnRestart));
}

void RecheckStep::OnRestart() {
    SendClick(200);
    Screen().RestartSoon();
}

bool ReCheckCodeStep::HasNews() const {
    if (!BuildConfig::fuhua) return false;
    // The other kind of code never changes in this build, whatever the servers say.
    if (!BuildConfig::isNatcpp) return BuildConfig::codeVersion() < StartConfig::codeVersion;
    return BuildConfig::natcodeVersion() < StartConfig::natcodeVersion && core::CodePatchBootstrap::IsThere();
}

void ReCheckCodeStep::OnRestart() {
    // Reports 300 after the wait, right before the restart, in place of the base's 200. `self`
    // keeps the step alive until then.
    Screen().RestartSoon([self = shared_from_this(), this] { SendClick(300); });
}

bool ReCheckResStep::HasNews() const {
    return BuildConfig::resVersion() < StartConfig::resVersion;
}

bool ReCheckLuaStep::HasNews() const {
    return BuildConfig::luaVersion() < StartConfig::luaVersion;
}

}  // namespace startup
