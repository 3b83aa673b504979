#pragma once

namespace scene {

/// One of core::ScreenConfig's numbers, while somebody wants it otherwise:
///
///     BorrowedNumber distance_{core::ScreenConfig::CameraDepth};
///     distance_.Set(distance_.Before() + 3);
///
/// When it ends, the number is as before. Several may borrow the same number and end in any order: the latest one's
/// counts. What others set meanwhile, such as a script, stays; through SetForGood it does so also where the number has
/// that value already. Main thread only.
class BorrowedNumber {
public:
    explicit BorrowedNumber(float& number);
    ~BorrowedNumber();
    BorrowedNumber(const BorrowedNumber&) = delete;
    BorrowedNumber& operator=(const BorrowedNumber&) = delete;

    static void SetForGood(float& number, float value);

    /// What it would be without this one.
    float Before();
    /// What it is now, but for those who have borrowed it later.
    float Value() const { return Place(); }
    void Set(float value);
    /// What others have set since is this one's.
    void Claim() { own_ = Place(); }

private:
    /// Where its value goes: the number itself, or what the next borrower will give back.
    float& Place() const;

    float& number_;
    float before_, own_;
};

}  // namespace scene
