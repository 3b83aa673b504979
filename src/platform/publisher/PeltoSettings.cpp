/*
 * Translates between the client's enums and the SDK's words and numbers. Providers go through two
 * parallel tables, where an entry's position is its enum value less one. Unknown values throw on
 * the way to the SDK and become NONE or Null on the way back.
 */
#include "platform/publisher/PeltoSettings.h"

#include <algorithm>
#include <iterator>

#include "engine/log/Error.h"

namespace platform::PeltoConvert {

// These compare lengths only; two entries in swapped order would still compile.
static_assert(std::size(PeltoKeys::Providers) == static_cast<std::size_t>(LoginProviderType::APPLE));
static_assert(std::size(PeltoValues::PartnerCodes) == std::size(PeltoKeys::Providers));

std::string_view PartnerCodeOf(LoginProviderType provider) {
    // One comparison covers both ends: NONE becomes 4294967295 and fails it, while GOOGLE, 4,
    // gives index 3 and "PTN004".
    const std::size_t index = static_cast<std::uint32_t>(provider) - 1u;  // NONE wraps
    if (index >= std::size(PeltoValues::PartnerCodes)) throw engine::ArgumentError("Invalid LoginProviderType");
    return PeltoValues::PartnerCodes[index];
}

std::string_view StoreNameOf(StoreType store) {
    switch (store) {
        case StoreType::GOOGLE_PLAYSTORE:
            return PeltoKeys::PlayStore;
        case StoreType::SKPLANET_TSTORE:
            return PeltoKeys::TStore;
        case StoreType::APPLE_APPSTORE:
            return PeltoKeys::AppStore;
        case StoreType::ONE_STORE:
            return PeltoKeys::OneStore;
        default:
            throw engine::ArgumentError("Invalid StoreType");
    }
}

LoginProviderType ProviderTypeOf(std::string_view name) {
    const auto found = std::ranges::find(PeltoKeys::Providers, name);
    if (found == std::end(PeltoKeys::Providers)) return LoginProviderType::NONE;
    // Undoes the offset of the table: "NAVER" is found at position 2 and gives 3.
    return static_cast<LoginProviderType>(found - std::begin(PeltoKeys::Providers) + 1);
}

PlayGameServiceState PlayGameServiceStateOf(int number) {
    return number >= 0 && number <= 2 ? static_cast<PlayGameServiceState>(number) : PlayGameServiceState::Null;
}

}  // namespace platform::PeltoConvert
