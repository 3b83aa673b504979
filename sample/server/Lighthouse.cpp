/*
 * Plays the game for one keeper: Hear answers what he sends, and Pass, called over and over, lets
 * ships go by and burns his oil. A login has to come first, as Open points light_ at the account's
 * entry in the shared map, and until then other messages and passing time do nothing. Answers
 * leave through say or sayToAll, with their values in the order of the message's fields.
 */
#include "server/Lighthouse.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/log/Log.h"

namespace sample {

using engine::Value;

namespace {

struct Ship {
    const char *name, *cargo, *port;
    double knots;
};
constexpr Ship kShips[] = {{"Marigold", "oranges", "Port Ember", 9.5},
                           {"Old Tern", "salt", "Grey Haven", 6.25},
                           {"Egret", "tea", "Lantern Bay", 11},
                           {"Patience", "letters", "Grey Haven", 7.5},
                           {"Sea Thrift", "wool", "Port Ember", 8}};
constexpr const char* kKeepers[] = {"Old Barnabas", "Red Finn"};  ///< by the numbers that players choose
constexpr std::size_t kEarlyShips = 3;
constexpr std::chrono::milliseconds kFirstPause{2500}, kPause{9000};  ///< before the early ships, and the others
constexpr int kOilForAShip = 4;
constexpr std::size_t kLongestEntry = 400;  ///< bytes; all others read it
constexpr std::ptrdiff_t kEntries = 200;    ///< of the book, that a keeper finds when he comes

Value Describe(const Ship& ship) {
    return Value::List{ship.name, ship.cargo, ship.port, ship.knots};
}

// The list goes along even when it is empty: Note("weather") gives {"weather", {}}, so a note has
// two parts in any case.
Value Note(const char* text, Value::List values = {}) {
    return Value::List{text, std::move(values)};
}
Value Describe(const HarbourBook::Entry& entry) {
    return Note("wrote", {entry.keeper, entry.text});
}

}  // namespace

// Protocol::Read gives one value for each field, so the indices below hold only as long as the
// list of messages keeps these fields in this order.
void Lighthouse::Hear(const Protocol::Heard& request) {
    if (request.message == "Login") {
        Open(request);
    } else if (!light_) {
        return;
    } else if (request.message == "Ring") {
        harbour_.say("Rung", {++light_->bells});
    } else if (request.message == "Turn") {
        const bool isWanted = request.values[0].AsBool();
        // Without oil the light stays dark. The player then hears Turned with false, and the state
        // of his oil as the reason.
        light_->isLit = isWanted && light_->oil > 0;
        harbour_.say("Turned", {light_->isLit});
        if (isWanted && !light_->isLit) TellOil();
    } else if (request.message == "Write") {
        if (request.values[0].AsText().size() > kLongestEntry) return;
        harbour_.book.Write({name_, request.values[0].AsText()});
        // The entry is taken back out of the book because Write has changed its tabs and line
        // breaks to spaces: everyone gets what the book holds.
        harbour_.sayToAll("Written", {Describe(harbour_.book.Entries().back())});
    } else if (request.message == "Pour") {
        if (light_->casks > 0) {
            --light_->casks;
            // From 20 percent a cask brings the lamp to 70. From 70 it stops at 100, and what is
            // left of the cask is lost.
            light_->oil = std::min(light_->oil + 50, 100);
        }
        TellOil();
    } else if (request.message == "Hail") {
        // The offer is read and cleared in one step, so a ship gives one cask at most, and a
        // second hail gets false until Pass brings the next ship.
        const bool throws = std::exchange(light_->canSpare, false);
        light_->casks += throws;
        harbour_.say("Hailed", {throws});
        if (throws) TellOil();
    } else if (request.message == "Speak") {
        harbour_.sayToAll("Spoken", {name_, request.values[1], request.values[2]});
    } else {
        engine::Log::Error("nothing in server/Lighthouse.cpp answers the message " + request.message);
    }
}

/// A real server would first ask the publisher whether the login's token is good, and belongs to that account.
void Lighthouse::Open(const Protocol::Heard& login) {
    nextShip_ = s_clock.load()() + kFirstPause;
    const std::string account = "Keeper " + std::to_string(login.values[0].AsInteger());
    const std::int64_t keeper = login.values[2].AsInteger();
    // Number 1 is Old Barnabas and 2 is Red Finn. With 0, 3 or any other number the keeper goes by
    // his account, such as "Keeper 7".
    name_ = keeper >= 1 && keeper <= std::ssize(kKeepers) ? kKeepers[keeper - 1] : account;
    // A new account gets a fresh Light here. A std::map doesn't move its entries when others are
    // added, so the pointer holds for as long as the entry isn't erased.
    light_ = &harbour_.lights[account];
    harbour_.say("Keeper", {name_, login.values[2], light_->isLit, 3, std::int64_t{1} << 40});
    Value::List ships, entries;
    for (const Ship& ship : kShips) ships.push_back(Describe(ship));
    harbour_.say("Harbour", {std::move(ships), Value::List{Note("oilCame"), Note("weather")},
                             Value::List{Value::List{"oil", light_->casks}, Value::List{"wicks", 12}}});
    const auto& book = harbour_.book.Entries();
    // With 250 entries the first 50 are left out and their number is sent along; with 30 the
    // difference is below zero, so it becomes 0 and all are sent.
    const std::ptrdiff_t earlier = std::max(std::ssize(book) - kEntries, std::ptrdiff_t{0});
    for (auto entry = book.begin() + earlier; entry != book.end(); ++entry) entries.push_back(Describe(*entry));
    harbour_.say("Book", {earlier, std::move(entries)});
    TellOil();
}

void Lighthouse::TellOil() {
    harbour_.say("Oil", {light_->casks, light_->oil});
}

void Lighthouse::Pass(std::chrono::steady_clock::time_point now) {
    if (!light_ || now < nextShip_) return;
    // The count goes on for as long as the Light is kept, and the remainder starts the ships
    // again: after the fifth comes 5 % 5 = 0, the Marigold.
    harbour_.say("Passage", {Describe(kShips[light_->ships++ % std::size(kShips)])});
    light_->canSpare = true;
    // A new keeper sees three ships, 2.5 seconds apart. The third makes the count 3, and from then
    // on 9 seconds lie between them.
    nextShip_ = now + (light_->ships < kEarlyShips ? kFirstPause : kPause);
    if (!light_->isLit) return;
    // Only a ship that passes a lit lamp costs oil, so a full one lasts for 100 / 4 = 25 ships and
    // then goes dark by itself.
    light_->oil = std::max(light_->oil - kOilForAShip, 0);
    TellOil();
    if (light_->oil > 0) return;
    light_->isLit = false;
    harbour_.say("Turned", {false});
}

}  // namespace sample
