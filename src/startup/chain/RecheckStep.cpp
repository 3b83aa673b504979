#include "startup/chain/RecheckStep.h"

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"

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
    return BuildConfig::fuhua && (BuildConfig::codeVersion() < StartConfig::codeVersion ||
                                  BuildConfig::natcodeVersion() < StartConfig::natcodeVersion);
}

void ReCheckCodeStep::OnRestart() {
    Screen().RestartSoon([self = shared_from_this(), this] { SendClick(300); });
}

bool ReCheckResStep::HasNews() const {
    return BuildConfig::resVersion() < StartConfig::resVersion;
}

bool ReCheckLuaStep::HasNews() const {
    return BuildConfig::luaVersion() < StartConfig::luaVersion;
}

}  // namespace startup
