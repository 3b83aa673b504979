#pragma once

#include <string>

#include "core/service/Provided.h"

namespace client {

/// How the device reaches the network. Reports carry the names, the device's own code the numbers.
enum class NetType { NONE = 0, WIFI = 1, _2G = 2, _3G = 3, _4G = 4 };

/// The device and the publisher's SDK: `core::Ask<PhoneProxy>()`. Main thread only.
class PhoneProxy {
public:
    virtual NetType GetCurNetType() = 0;
    virtual std::string GetPid() = 0;
    virtual std::string GetGid() = 0;
    virtual void ReportEvent(const std::string& category, const std::string& id, const std::string& key,
                             const std::string& value) = 0;
    virtual void RestartApplication() = 0;

    static PhoneProxy& Nobody();

protected:
    ~PhoneProxy() = default;
};

/// The answers of a client without an SDK. A test's phone derives from it.
class NoPhone : public PhoneProxy {
public:
    NetType GetCurNetType() override;
    std::string GetPid() override { return "0"; }
    std::string GetGid() override { return "0"; }
    void ReportEvent(const std::string&, const std::string&, const std::string&, const std::string&) override {}
    void RestartApplication() override;
};

}  // namespace client
