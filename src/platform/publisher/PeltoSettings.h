/*
 * Holds the texts and numbers shared with the publisher's SDK, and declares the conversions
 * between them and the client's enums. LoginProviderType, PeltoKeys::Providers and
 * PeltoValues::PartnerCodes belong together by position, so a change to one needs the same change
 * in the other two. The remaining constants are looked up by name or stand alone.
 */
#pragma once

#include <cstdint>
#include <string_view>

/// The vocabulary of the publisher's SDK: words that are passed to it as they are, and its numbers.
namespace platform {

// The members are views of string literals, which live as long as the program. Functions such as
// StoreNameOf can therefore return them without copying.
struct PeltoKeys {
    /// What a build's configuration tells the SDK. The client has no values for them.
    static constexpr std::string_view Options[] = {"CLIENT_ID",
                                                   "CLIENT_SECRET",
                                                   "SERVICE_CODE",
                                                   "SERVER_MODE",
                                                   "DORVIK_SSO_USE",
                                                   "DORVIK_THIRDPARTY",
                                                   "PELTU_REGION",
                                                   "MAINTENANCE_WEBVIEW_OPEN",
                                                   "WEBVIEW_ORIENTATION",
                                                   "DEFAULT_CUSTOM_PUSH_LAYOUT",
                                                   "APP_VERSION",
                                                   "PUSH_SENDER_ID",
                                                   "NAVER_CLIENT_ID",
                                                   "NAVER_CLIENT_SECRET",
                                                   "NAVER_CLIENT_NAME",
                                                   "NAVER_CLIENT_CALLBACK_URL",
                                                   "DORVIK_CLIENT_ID",
                                                   "DORVIK_CLIENT_SECRET",
                                                   "DORVIK_CLIENT_CALLBACK_URL",
                                                   "DORVIK_GLOBAL_CLIENT_ID",
                                                   "DORVIK_GLOBAL_CLIENT_SECRET",
                                                   "DORVIK_GLOBAL_CLIENT_CALLBACK_URL",
                                                   "DORVIK_CBT_CLIENT_ID",
                                                   "DORVIK_CBT_CLIENT_SECRET",
                                                   "DORVIK_CBT_CLIENT_CALLBACK_URL",
                                                   "GOOGLE_CLIENT_ID",
                                                   "TSTORE_APP_ID"};
    /// Those who vouch for a player, in the order of LoginProviderType.
    static constexpr std::string_view Providers[] = {"DORVIK",
                                                     "FACEBOOK",
                                                     "NAVER",
                                                     "GOOGLE",
                                                     "TWITTER",
                                                     "KAKAO",
                                                     "GUEST",
                                                     "DORVIK_GLOBAL",
                                                     "DORVIK_CBT",
                                                     "APPLEGAMECENTER",
                                                     "GOOGLE_PLAY_GAME_SERVICES",
                                                     "LINE",
                                                     "DORVIK_JP",
                                                     "NINTENDO_DEV",
                                                     "NINTENDO",
                                                     "APPLE"};
    // The first four are the results of StoreNameOf. StoreType is a text here, and inside this
    // struct it hides the enum of the same name.
    static constexpr std::string_view PlayStore = "playstore", TStore = "tstore", OneStore = "onestore",
                                      AppStore = "appstore", StoreType = "STORE_TYPE";
    /// For PeltoSDK::GetPolicyUrl.
    static constexpr std::string_view ServicePolicy = "servicePolicy", PrivacyPolicy = "privacyPolicy";
};

// PartnerCodes must have as many entries as PeltoKeys::Providers, or PeltoSettings.cpp doesn't
// compile.
struct PeltoValues {
    static constexpr std::string_view ServerModes[] = {"SERVER_ALPHA", "SERVER_LIVE"};
    static constexpr std::string_view WebViewOrientations[] = {
        "WEBVIEW_ORIENTATION_ALL", "WEBVIEW_ORIENTATION_PORTRAIT", "WEBVIEW_ORIENTATION_LANDSCAPE"};
    static constexpr std::string_view StoreName = "STORE_NAME";
    /// In the order of LoginProviderType. The ninth is no slip.
    static constexpr std::string_view PartnerCodes[] = {"PTN001", "PTN002", "PTN003", "PTN004", "PTN005", "PTN006",
                                                        "PTN007", "PTN008", "PTN000", "PTN009", "PTN010", "PTN011",
                                                        "PTN012", "PTN013", "PTN014", "PTN015"};
    static constexpr std::string_view Regions[] = {"KR", "GLOBAL"};
};

// The numbers count: value less one is the index into Providers and PartnerCodes. A new provider
// in the middle shifts all that follow, so both tables need an entry at the same place. The
// unsigned base type lets PartnerCodeOf catch NONE by wrapping.
enum class LoginProviderType : std::uint32_t {
    // Has no entry in either table. ProviderTypeOf returns it for unknown names, and PartnerCodeOf
    // throws for it.
    NONE,
    DORVIK,
    FACEBOOK,
    NAVER,
    GOOGLE,
    TWITTER,
    // The SDK's word for it is "KAKAO", so the enumerator's name can't stand in for the table.
    KAKAOTALK,
    GUEST,
    DORVIK_GLOBAL,
    // Value 9, index 8, code "PTN000". From the next provider on, the code's number is one less
    // than the enum value: APPLE_GAMECENTER is 10 and has "PTN009".
    DORVIK_CBT,
    APPLE_GAMECENTER,
    GOOGLE_PLAY_GAME_SERVICES,
    LINE,
    DORVIK_JP,
    NINTENDO_DEV,
    NINTENDO,
    // The static_assert in PeltoSettings.cpp takes this as the last value, 16, and compares it
    // with the length of Providers. A provider added after it has to take its place there.
    APPLE
};
enum class StoreType : std::uint32_t {
    NONE,
    GOOGLE_PLAYSTORE,
    SKPLANET_TSTORE,
    // StoreNameOf has no word for this one and throws, as it does for NONE.
    NAVER_NSTORE,
    APPLE_APPSTORE,
    ONE_STORE
};
// Counts from 1, so 0 is no page. PeltoSDK picks its pages by words such as "notice" and doesn't
// use these numbers.
enum class WebViewType : std::uint32_t { NOTICE = 1, EVENT, CS, FAQ, BANNER, COUPON };
// Null is given as -1 so that the real states start at 0: NotUsing is 0, Using 1 and UserCanceled
// 2. PlayGameServiceStateOf relies on these values when it casts.
enum class PlayGameServiceState { Null = -1, NotUsing, Using, UserCanceled };
enum class LeaderboardTimeScope { TimeScopeDay, TimeScopeWeek, TimeScopeAll };

/// What the SDK's answers begin with.
struct PeltoResultCode {
    // PeltoResult::IsSuccess and PeltoPurchase::IsSuccess compare with a literal 1, so a change
    // here wouldn't reach them.
    static constexpr int Unknown = -1, Success = 1;
    /// All others. A range has every number from its first to its last one.
    struct Range {
        int first, last;
    };
    // The ranges ascend and don't overlap, so a code lies in one of them at most. 90105 falls into
    // the second; 90115 lies in the gap before 90130 and belongs to none.
    static constexpr Range Failures[] = {{90001, 90002},   {90101, 90111},   {90130, 90132},   {90201, 90212},
                                         {90301, 90332},   {90401, 90407},   {90501, 90528},   {100101, 100110},
                                         {100201, 100208}, {100301, 100304}, {100401, 100402}, {100501, 100506},
                                         {100601, 100607}, {100801, 100803}};
};

namespace PeltoConvert {

/// These two throw engine::ArgumentError where there is none.
std::string_view PartnerCodeOf(LoginProviderType provider);
std::string_view StoreNameOf(StoreType store);
/// NONE for any other text. The case counts.
LoginProviderType ProviderTypeOf(std::string_view name);
// Takes what PeltoSDK::GetPlayGameService returns. Where there is no phone to ask that is 0, which
// reads as NotUsing and not as Null; numbers outside 0 to 2, such as 3, become Null.
PlayGameServiceState PlayGameServiceStateOf(int number);

}  // namespace PeltoConvert
}  // namespace platform
