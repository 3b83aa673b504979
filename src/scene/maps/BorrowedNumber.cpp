/*
 * Lets several owners change one float and end in any order. Borrowers of the same number form a
 * chain by age: the newest one's value is in the number itself, an older one's in the before_ of
 * the next.
 */
#include "scene/maps/BorrowedNumber.h"

#include <algorithm>
#include <vector>

namespace scene {
namespace {

/// The oldest first.
std::vector<BorrowedNumber*>& Borrowers() {
    // Never deleted, so that borrowers which end during the program's exit still find the list.
    static auto& borrowers = *new std::vector<BorrowedNumber*>;
    return borrowers;
}

}  // namespace

BorrowedNumber::BorrowedNumber(float& number) : number_(number), before_(number), own_(number) {
    Borrowers().push_back(this);
}

// Say the number is 10, A sets 13, then B sets 20. If A ends first, it writes 10 into B's before_,
// and the number stays 20 until B brings back 10.
BorrowedNumber::~BorrowedNumber() {
    Place() = Before();
    std::erase(Borrowers(), this);
}

void BorrowedNumber::SetForGood(float& number, float value) {
    number = value;
    // Alters all borrowers of this number, so that none brings an older value back.
    for (BorrowedNumber* each : Borrowers())
        if (&each->number_ == &number) each->before_ = each->own_ = value;
}

float& BorrowedNumber::Place() const {
    const auto own = std::ranges::find(Borrowers(), this);
    const auto next = std::find_if(own + 1, Borrowers().end(),
                                   [this](const BorrowedNumber* other) { return &other->number_ == &number_; });
    return next == Borrowers().end() ? number_ : (*next)->before_;
}

float BorrowedNumber::Before() {
    // A value other than its own was set by somebody else, and becomes the one to go back to.
    if (Place() != own_) before_ = own_ = Place();
    return before_;
}

void BorrowedNumber::Set(float value) {
    Before();
    Place() = own_ = value;
}

}  // namespace scene
