#include "engine/Callback.hpp"
#include "engine/Object.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

std::string Told;

struct Screen : Tracked
{
    virtual int OnTapYes(int n)
    {
        Told += "yes" + std::to_string(n);
        return n;
    }
    int OnTapNo(int n)
    {
        Told += "no" + std::to_string(n);
        return -n;
    }
};
struct LoudScreen : Screen
{
    int OnTapYes(int n) override
    {
        Told += "YES" + std::to_string(n);
        return n;
    }
};

int Plain(int n)
{
    Told += "plain" + std::to_string(n);
    return n;
}

class CallbackTest : public testing::Test
{
protected:
    void SetUp() override { Told.clear(); }
    std::unique_ptr<Screen> _screen = std::make_unique<LoudScreen>();
};

} // namespace

TEST_F(CallbackTest, CallsWhoeverItNames)
{
    const auto kept = std::make_shared<int>();
    const struct
    {
        Callback<int(int)> Call;
        int Answer;
        std::string Says;
    } cases[] = {
        {{_screen.get(), &Screen::OnTapYes}, 7, "YES7"},
        {{_screen.get(), &Screen::OnTapNo}, -7, "no7"},
        {{_screen.get(), [](int n) { return Plain(n + 1); }}, 8, "plain8"},
        {&Plain, 7, "plain7"},
        {{Always, [kept](int n) { return *kept = n; }}, 7, ""},
        {{}, 0, ""},
    };
    for (const auto& [call, answer, says] : cases)
    {
        EXPECT_EQ(call(7), answer) << says;
        EXPECT_EQ(std::exchange(Told, {}), says);
    }
    EXPECT_EQ(*kept, 7);

    _screen.reset();
    for (size_t i = 0; i < 3; ++i)
    {
        EXPECT_FALSE(cases[i].Call) << "its owner is gone";
        EXPECT_EQ(cases[i].Call(7), 0);
    }
    EXPECT_EQ(Told, "");
}

TEST_F(CallbackTest, TwoOfTheSameOwnerAndOperationAreEqual)
{
    const Callback<int(int)> yes = {_screen.get(), &Screen::OnTapYes}, no = {_screen.get(), &Screen::OnTapNo};
    const Callback<int(int)> closure = {_screen.get(), [](int n) { return n; }};
    EXPECT_TRUE(yes == Callback<int(int)>(_screen.get(), &Screen::OnTapYes));
    EXPECT_FALSE(yes == no);
    EXPECT_TRUE(closure == closure);
    EXPECT_TRUE(Callback<int(int)>() == nullptr);
}

TEST_F(CallbackTest, HandlersOfAnEventComeAndGoWhileItRuns)
{
    Event<int> click;
    const Callback<void(int)> yes = {_screen.get(), [](int n) { Plain(n); }};
    const Callback<void(int)> clear = {_screen.get(), [&click](int) { click.Clear(); }};
    for (int i = 0; i < 3; ++i)
    {
        click.Remove(yes);
        click.Add(yes);
    }
    click(1);
    EXPECT_EQ(std::exchange(Told, {}), "plain1");
    click.Add(clear);
    click.Add(yes);
    click(2);
    EXPECT_EQ(std::exchange(Told, {}), "plain2plain2") << "whoever subscribed before is still told";
    click(3);
    EXPECT_EQ(Told, "");

    click.Add(yes);
    EXPECT_FALSE(click.IsEmpty());
    _screen.reset();
    EXPECT_TRUE(click.IsEmpty()) << "nobody hears it any more";
}
