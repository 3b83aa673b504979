#include "server/Lighthouse.h"

#include <algorithm>
#include <iterator>

namespace sample {

using engine::Value;

namespace {

struct Ship {
    const char *name, *cargo, *port;
    double knots;
};
constexpr Ship kShips[] = {{"Marigold", "oranges", "Port Ember", 9.5},
                           {"Old Tern", "salt", "Grey Haven", 6.25},
                           {"白鹭", "茶叶", "Lantern Bay", 11},
                           {"Patience", "letters", "Grey Haven", 7.5},
                           {"Sea Thrift", "wool", "Port Ember", 8}};
constexpr std::chrono::milliseconds kBetweenShips{2500};
constexpr int kOilForAShip = 4;

Value Describe(const Ship& ship) {
    return Value::List{ship.name, ship.cargo, ship.port, ship.knots};
}

}  // namespace

void Lighthouse::Hear(const Protocol::Heard& request) {
    if (request.message == "Login") {
        isKeeper_ = true;
        nextShip_ = std::chrono::steady_clock::now() + kBetweenShips;
        const std::string name = "Keeper " + std::to_string(request.values[0].AsInteger());
        say_("Keeper", {name, isLit_, 3, std::int64_t{1} << 40});
        Value::List ships;
        for (const Ship& ship : kShips) ships.push_back(Describe(ship));
        say_("Harbour", {std::move(ships), Value::List{"The oil came.", "Fog until noon."},
                         Value::List{Value::List{"oil", casks_}, Value::List{"wicks", 12}}});
        TellOil();
    } else if (!isKeeper_) {
        return;
    } else if (request.message == "Ring") {
        say_("Rung", {++bells_});
    } else if (request.message == "Turn") {
        isLit_ = request.values[0].AsBool() && oil_ > 0;
        say_("Turned", {isLit_});
    } else if (request.message == "Write") {
        say_("Written", {request.values[0]});
    } else if (request.message == "Pour" && casks_ > 0) {
        --casks_;
        oil_ = std::min(oil_ + 50, 100);
        TellOil();
    }
}

void Lighthouse::TellOil() {
    say_("Oil", {casks_, oil_});
}

void Lighthouse::Pass(std::chrono::steady_clock::time_point now) {
    if (!isKeeper_ || now < nextShip_) return;
    nextShip_ = now + kBetweenShips;
    say_("Passage", {Describe(kShips[ships_++ % std::size(kShips)])});
    if (!isLit_) return;
    oil_ = std::max(oil_ - kOilForAShip, 0);
    TellOil();
    if (oil_ > 0) return;
    isLit_ = false;
    say_("Turned", {isLit_});
}

}  // namespace sample
