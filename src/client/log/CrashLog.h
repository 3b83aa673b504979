#pragma once

#include "client/global/GameParts.h"
#include "core/service/Provided.h"

namespace client {

/// Writes into the client's log why the program has crashed, and which functions were running. A program has one, for
/// as long as it runs; it works from Start on.
class CrashLog : public CrashReports {
public:
    void Start(const std::string& applicationId) override;
    void SetUserId(const std::string& playerId) override;

private:
    core::Provided<CrashReports> provided_{*this};
};

}  // namespace client
