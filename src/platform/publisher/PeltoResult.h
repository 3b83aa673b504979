#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace platform {

/// A value of a JSON text. What isn't there, or is of another kind, throws engine::DataError.
class PeltoJson {
public:
    explicit PeltoJson(const std::string& text);
    PeltoJson operator[](std::string_view member) const;
    std::vector<PeltoJson> Elements() const;

    int ToInt() const;
    bool ToBool() const;
    double ToNumber() const;
    /// Empty for null.
    std::string ToStringOrEmpty() const;
    /// Without blanks, members in their order.
    std::string ToJsonText() const;

private:
    using Json = nlohmann::ordered_json;
    PeltoJson(std::shared_ptr<const Json> value) : value_(std::move(value)) {}
    std::shared_ptr<const Json> value_;
};

/// What most answers of the SDK look like. Members are read when they are asked for.
struct PeltoResult {
    PeltoJson json;

    explicit PeltoResult(const std::string& text) : json(text) {}
    int ResultCode() const { return json["ResultCode"].ToInt(); }
    bool IsSuccess() const { return ResultCode() == 1; }
    std::string ErrorDescription() const { return json["ErrorDescription"].ToStringOrEmpty(); }
    PeltoJson Response() const { return json["Response"]; }
    /// 1 for success; 0 where there is none.
    int ReturnCode() const;
    PeltoJson PurcaseData() const { return json["PurchaseData"]; }
};

/// One product that was bought or used up.
struct PeltoPurchase {
    PeltoJson json;

    explicit PeltoPurchase(const std::string& text) : json(text) {}
    explicit PeltoPurchase(PeltoJson json) : json(std::move(json)) {}
    int ResultCode() const { return json["result_code"].ToInt(); }
    bool IsSuccess() const { return ResultCode() == 1; }
    std::string TransactionId() const { return json["transaction_id"].ToStringOrEmpty(); }
    std::string ProductId() const { return json["product_id"].ToStringOrEmpty(); }
    std::string DeveloperPayload() const { return json["developer_payload"].ToStringOrEmpty(); }
    std::string ErrorDescription() const { return json["error_description"].ToStringOrEmpty(); }
    PeltoJson PurcaseData() const { return json["purchase_data"]; }
    PeltoJson StoreData() const { return json["store_data"]; }
};

/// The products that were paid for and not used up yet.
struct PeltoUnconsumedResult {
    int ResultCode;
    std::string ErrorDescription;
    std::vector<PeltoPurchase> UnconsumedProducts;

    explicit PeltoUnconsumedResult(const std::string& text);
};

}  // namespace platform
