/*
 * Links the borrowers by their saved copies, so that one that ends early passes its copy on.
 */
#include "engine/render/BorrowedSettings.h"

#include <algorithm>
#include <vector>

namespace engine {
namespace {

/// The oldest first.
std::vector<BorrowedSettings*>& Borrowers() {
    static auto& borrowers = *new std::vector<BorrowedSettings*>;
    return borrowers;
}

}  // namespace

BorrowedSettings::BorrowedSettings() {
    Borrowers().push_back(this);
}

BorrowedSettings::~BorrowedSettings() {
    RenderSettings& now = RenderSettings::Get();
    // With A before B, an A that ends first gives its copy to B and the settings stay; B then
    // restores what was there before A.
    const auto next = Borrowers().erase(std::ranges::find(Borrowers(), this));
    // Keeps a quality that was changed meanwhile.
    before_.qualityLevel = now.qualityLevel;
    (next == Borrowers().end() ? now : (*next)->before_) = before_;
}

}  // namespace engine
