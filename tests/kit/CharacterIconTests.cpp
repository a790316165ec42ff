/*
 * Checks that an icon made for a style follows the image the player wears at that moment, judged
 * by the path of the picture it asks for.
 */
#include "kit/icons/CharacterIcon.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

using CharacterIconTest = CanvasFixture;

TEST_F(CharacterIconTest, WearsWhatThePlayerHasChosenSince)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstPlayerStyleRecord>(master, {{.Id = 1001}});
    // The suffix number ends the path: image 3 has none and gives 000, image 5 gives 001.
    Put<MstPlayerImageRecord>(master, {{.Id = 3}, {.Id = 5, .SuffixNo = 1}});
    FakePlayer player;
    const auto style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = 1001, .ImageId = 3});
    player.Data.PlayerStyles.push_back(style);
    QueryContext::CurrentPlayer = &player;
    std::string asked;
    Shelf::Start();
    Shelf::Make = [&asked](const std::string& path)
    {
        asked = path;
        return std::vector{Asset("picture", MakeRef<const Picture>())};
    };

    const auto icon = Make<CharacterIcon>("ui/FaceSign");
    icon->InitializeByStyleId({}, 1001);
    Shelf::Open();
    EXPECT_TRUE(asked.ends_with("1001_000")) << asked;
    // The style's id stays the same, so an icon that took an unchanged id for an unchanged picture
    // would fail here.
    style->ImageId = 5;
    icon->InitializeByStyleId({}, 1001);
    Shelf::Open();
    EXPECT_TRUE(asked.ends_with("1001_001")) << asked;
}
