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
constexpr std::ptrdiff_t kEntries = 200;  ///< of the book, that a keeper finds when he comes

Value Describe(const Ship& ship) {
    return Value::List{ship.name, ship.cargo, ship.port, ship.knots};
}

Value Note(const char* text, Value::List values = {}) {
    return Value::List{text, std::move(values)};
}
Value Describe(const HarbourBook::Entry& entry) {
    return Note("wrote", {entry.keeper, entry.text});
}

}  // namespace

void Lighthouse::Hear(const Protocol::Heard& request) {
    if (request.message == "Login") {
        Open(request);
    } else if (!isKept_) {
        return;
    } else if (request.message == "Ring") {
        harbour_.say("Rung", {++bells_});
    } else if (request.message == "Turn") {
        isLit_ = request.values[0].AsBool() && oil_ > 0;
        harbour_.say("Turned", {isLit_});
    } else if (request.message == "Write") {
        harbour_.book.Write({name_, request.values[0].AsText()});
        harbour_.sayToAll("Written", {Describe(harbour_.book.Entries().back())});
    } else if (request.message == "Pour" && casks_ > 0) {
        --casks_;
        oil_ = std::min(oil_ + 50, 100);
        TellOil();
    } else if (request.message == "Speak") {
        harbour_.sayToAll("Spoken", {name_, request.values[1], request.values[2]});
    }
}

void Lighthouse::Open(const Protocol::Heard& login) {
    isKept_ = true;
    nextShip_ = std::chrono::steady_clock::now() + kBetweenShips;
    name_ = "Keeper " + std::to_string(login.values[0].AsInteger());
    harbour_.say("Keeper", {name_, login.values[2], isLit_, 3, std::int64_t{1} << 40});
    Value::List ships, entries;
    for (const Ship& ship : kShips) ships.push_back(Describe(ship));
    harbour_.say("Harbour", {std::move(ships), Value::List{Note("oilCame"), Note("fog")},
                             Value::List{Value::List{"oil", casks_}, Value::List{"wicks", 12}}});
    const auto& book = harbour_.book.Entries();
    for (auto entry = book.end() - std::min(std::ssize(book), kEntries); entry != book.end(); ++entry)
        entries.push_back(Describe(*entry));
    harbour_.say("Book", {Value(std::move(entries))});
    TellOil();
}

void Lighthouse::TellOil() {
    harbour_.say("Oil", {casks_, oil_});
}

void Lighthouse::Pass(std::chrono::steady_clock::time_point now) {
    if (!isKept_ || now < nextShip_) return;
    nextShip_ = now + kBetweenShips;
    harbour_.say("Passage", {Describe(kShips[ships_++ % std::size(kShips)])});
    if (!isLit_) return;
    oil_ = std::max(oil_ - kOilForAShip, 0);
    TellOil();
    if (oil_ > 0) return;
    isLit_ = false;
    harbour_.say("Turned", {isLit_});
}

}  // namespace sample
