#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace net {

/// Type codes of fields. Any other code is a nested message.
namespace PoolTypeCodes {
enum : std::int32_t {
    Bool = -2,
    Byte = -3,
    Nothing = -4,
    Short = -5,
    Int = -6,
    Long = -7,
    Float = -8,
    LongObject = -9,
    List = -10,
    Array = -11,
    Map = -12,
    String = -18
};
constexpr bool IsBuiltIn(std::int32_t code) {
    return (code <= Bool && code >= Map) || code == String;
}
}  // namespace PoolTypeCodes

/// One field of a message.
struct PoolFirstTypeCCAttrEx {
    std::string name;
    std::int32_t type = 0;
    std::int32_t kt = 0;  ///< of a map's keys
    std::int32_t vt = 0;  ///< of a map's values and of the elements of lists and arrays
};

struct PoolFirstTypeCCAttr {
    std::int32_t mid = 0;
    std::vector<PoolFirstTypeCCAttrEx> attr;  ///< in wire order
};

/// The table by which messages without a class are decoded: the fields of each. The server sends it at
/// login. Never changed once it is built, so any thread may read it.
class PoolFirstTypeCC {
public:
    /// Of two entries for one message the later counts.
    explicit PoolFirstTypeCC(std::vector<PoolFirstTypeCCAttr> attrs);

    /// Takes an object with the entries under "poolFirstTypeCCAttrs". Null where the text can't be read.
    static std::shared_ptr<const PoolFirstTypeCC> FromJson(std::string_view text);

    /// None for a message that isn't listed.
    const std::vector<PoolFirstTypeCCAttrEx>* Find(std::int32_t messageId) const {
        auto found = messages_.find(messageId);
        return found == messages_.end() ? nullptr : &found->second;
    }

private:
    std::unordered_map<std::int32_t, std::vector<PoolFirstTypeCCAttrEx>> messages_;
};

}  // namespace net
