/*
 * Rates the device by looking up its names in two fixed tables, and writes the engine's report on
 * it as a single text. Both lookups turn the engine's name to lower case first, as the tables are
 * spelled that way. A graphics name is sought whole and then by the listed names within it, a
 * model only whole. Where nothing fits, the answer is unknowed, which GameConfig::GetDeviceLevel
 * takes as a sign to judge by memory and processor instead. Nothing is kept between calls, so each
 * one asks the engine anew.
 */
#include "core/config/DeviceLevelTable.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace core {
namespace {

using enum DeviceLevel;

// A row of either table. The name must be in lower case, since it is compared with a lowered one
// and would otherwise never match.
struct Device {
    std::string_view name;
    DeviceLevel level;
};

// clang-format off
// The order counts: a name such as "mali-g710" holds several of these, and the first one decides.
constexpr Device kGraphicsDevices[] = {
    {"adreno (tm) 130", low}, {"adreno (tm) 200", low}, {"adreno (tm) 203", low}, {"adreno (tm) 205", low},
    {"adreno (tm) 220", low}, {"adreno (tm) 225", low}, {"adreno (tm) 302", low}, {"adreno (tm) 304", low},
    {"adreno (tm) 305", low}, {"adreno (tm) 306", low}, {"adreno (tm) 308", low}, {"adreno (tm) 320", low},
    {"adreno (tm) 405", low}, {"adreno (tm) 505", low}, {"sgx 530", low}, {"sgx 535", low}, {"sgx 540", low},
    {"sgx 543", low}, {"powervr sgx 544mp", low}, {"sgx 544", low}, {"sgx 545", low}, {"g6110", low},
    {"powervr rogue g6200", low}, {"g6230", low}, {"powervr rogue g6430", low}, {"mali-400 mp", low},
    {"mali-450 mp", low}, {"mali-t604", low}, {"mali-t658", low}, {"mali-t622", low}, {"mali-t624", low},
    {"mali-t628", low}, {"mali-t678", low}, {"mali-t720", low}, {"mali-t760", low}, {"mali-t820", low},
    {"mali-t830", low}, {"mali-t860", low}, {"mali-g51", low},
    {"adreno (tm) 330", normal}, {"adreno (tm) 418", normal}, {"adreno (tm) 506", normal}, {"adreno (tm) 508", normal},
    {"adreno (tm) 509", normal}, {"adreno (tm) 510", normal}, {"powervr rogue gx6250", normal}, {"gx6400", normal},
    {"gx6650", normal}, {"gx6430", normal}, {"gx6850", normal}, {"ge8100", normal}, {"mali-t880", normal},
    {"mali-g31", normal}, {"mali-g71", normal},
    {"adreno (tm) 420", high}, {"adreno (tm) 430", high}, {"adreno (tm) 512", high}, {"adreno (tm) 530", high},
    {"adreno (tm) 540", high}, {"adreno (tm) 605", high}, {"adreno (tm) 610", high}, {"adreno (tm) 615", high},
    {"adreno (tm) 616", high}, {"adreno (tm) 630", high}, {"adreno (tm) 640", high}, {"adreno (tm) 547", high},
    {"gt7600", high}, {"gt7800", high}, {"gt7600 plus", high}, {"gt7200", high}, {"gt7400 plus", high},
    {"series8xe", high}, {"mali-g72", high}, {"mali-g76", high},
};

// Models are compared whole, so the order doesn't count here, and a new model needs a row of its
// own: "iphone12,1" is not listed and gives unknowed.
constexpr Device kModels[] = {
    {"iphone3,1", low}, {"iphone3,2", low}, {"iphone3,3", low}, {"iphone4,1", low}, {"iphone5,1", low},
    {"iphone5,2", low}, {"iphone5,3", low}, {"iphone5,4", low}, {"iphone6,1", low}, {"iphone6,2", low},
    {"ipad1,1", low}, {"ipad1,2", low}, {"ipad2,1", low}, {"ipad2,2", low}, {"ipad2,3", low}, {"ipad2,4", low},
    {"ipad2,5", low}, {"ipad2,6", low}, {"ipad2,7", low}, {"ipad3,1", low}, {"ipad3,2", low}, {"ipad3,3", low},
    {"ipad3,4", low}, {"ipad3,5", low}, {"ipad3,6", low}, {"ipad4,1", low}, {"ipad4,2", low}, {"ipad4,4", low},
    {"ipad4,5", low}, {"ipad4,6", low}, {"ipad4,7", low}, {"ipad4,8", low}, {"ipad4,9", low},
    {"iphone7,1", normal}, {"iphone7,2", normal}, {"iphone8,1", normal}, {"iphone8,2", normal}, {"iphone8,4", normal},
    {"ipad5,1", normal}, {"ipad5,2", normal}, {"ipad5,3", normal}, {"ipad5,4", normal}, {"ipad6,3", normal},
    {"ipad6,4", normal}, {"ipad6,7", normal}, {"ipad6,8", normal}, {"ipad6,11", normal}, {"ipad6,12", normal},
    {"iphone9,4", normal}, {"iphone10,4", normal}, {"iphone11,4", normal},
    {"iphone9,1", high}, {"iphone9,2", high}, {"iphone9,3", high}, {"iphone10,1", high}, {"iphone10,2", high},
    {"iphone10,3", high}, {"iphone10,5", high}, {"iphone10,6", high}, {"iphone11,2", high}, {"iphone11,6", high},
    {"iphone11,8", high}, {"ipad7,1", high}, {"ipad7,2", high}, {"ipad7,3", high}, {"ipad7,4", high},
};
// clang-format on

/// How the values of the report are written.
std::string ToText(const engine::Value& value) {
    // Truth values leave here as words, before the test for numbers.
    if (value.IsBool()) return value.AsBool() ? "True" : "False";
    if (!value.IsNumber()) return value.AsText();
    const double number = value.AsNumber();
    // Whole numbers go through the integer, so that 2048.0 reads "2048". Others, such as 1.5, are
    // narrowed to float before they are written.
    return number == std::floor(number) ? std::to_string(value.AsInteger())
                                        : engine::ToText(static_cast<float>(number));
}

}  // namespace

DeviceLevel DeviceLevelTable::GetDeviceLevel() {
    const std::string name = engine::Device::GraphicsName();
    const std::string lower = engine::ToLower(name);
    // The whole name is tried first, so a listed device returns here without a line in the log.
    if (auto exact = std::ranges::find(kGraphicsDevices, lower, &Device::name); exact != std::end(kGraphicsDevices))
        return exact->level;
    engine::Log::Info("unknowed graphic device name:" + name);
    // Here the listed name must lie within the device's name, not the other way round: "Mali-G72
    // MP12" becomes "mali-g72 mp12", which holds "mali-g72" and so gets high. As the search stops
    // at the first hit, a new row that is part of a longer name must stand after that longer one
    // if their levels differ.
    auto similar = std::ranges::find_if(
        kGraphicsDevices, [&](const Device& device) { return lower.find(device.name) != std::string::npos; });
    return similar != std::end(kGraphicsDevices) ? similar->level : unknowed;
}

DeviceLevel DeviceLevelTable::GetModelLevel() {
    const std::string model = engine::Device::Model();
    // Only the lowered copy is compared. The log below keeps the engine's own spelling.
    auto found = std::ranges::find(kModels, engine::ToLower(model), &Device::name);
    if (found != std::end(kModels)) return found->level;
    engine::Log::Info("unknowed model name:" + model);
    return unknowed;
}

std::string DeviceLevelTable::GetSystemInfo() {
    std::string text;
    for (const auto& [name, value] : engine::Device::Report()) {
        // The separator goes before each entry but the first, so none is left at the end, and an
        // empty report gives an empty text.
        if (!text.empty()) text += '|';
        text.append(name).append(":").append(ToText(value));
    }
    return text;
}

}  // namespace core
