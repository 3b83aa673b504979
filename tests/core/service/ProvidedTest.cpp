/*
 * Shows that Ask answers with the latest provider still alive, and that it falls back to Nobody
 * and notes the question when there is none.
 */
#include <optional>

#include <gmock/gmock.h>

#include "core/service/Provided.h"

namespace core {
namespace {

class Weather {
public:
    virtual int Wind() const = 0;
    static Weather& Nobody();
};

struct Steady final : Weather {
    explicit Steady(int wind) : wind(wind) {}
    int Wind() const override { return wind; }
    int wind;
    // Registers this object by reference, so a Steady must stay where it was built.
    Provided<Weather> provided_{*this};
};

Weather& Weather::Nobody() {
    static struct : Weather {
        int Wind() const override { return 0; }
    } nobody;
    return nobody;
}

TEST(Provided, TheLatestAnswersAndTheOneBeforeItAfterwards) {
    EXPECT_EQ(Ask<Weather>().Wind(), 0);
    EXPECT_THAT(UnansweredQuestions(), testing::Contains(testing::HasSubstr("Weather")));
    std::optional<Steady> first(3);
    {
        const Steady second(5);
        EXPECT_EQ(Ask<Weather>().Wind(), 5);
    }
    EXPECT_EQ(Ask<Weather>().Wind(), 3);
    EXPECT_THAT(UnansweredQuestions(), testing::Not(testing::Contains(testing::HasSubstr("Weather"))));

    const Steady third(7);
    // Ends a provider that isn't the latest; the one in charge must not change.
    first.reset();
    EXPECT_EQ(Ask<Weather>().Wind(), 7) << "they may go in any order";
}

}  // namespace
}  // namespace core
