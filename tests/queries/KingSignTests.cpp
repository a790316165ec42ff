/*
 * Checks which characters, words and style a sign shows for the routes taken through its three
 * destinies. Destinies lead to words through their route rows and to characters through the world
 * layer that names them.
 */
#include "data/queries/map/MstKingSignRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstDestinyRouteTypeFlags;

TEST(KingSign, FollowsThreeRoutes)
{
    MasterdataAccessor master;
    Put<MstDestinyRecord>(master, {{.Id = 1, .RouteId = 10}, {.Id = 2, .RouteId = 20}, {.Id = 3, .RouteId = 30}});
    // Route 30 has no rows, so destiny 3 adds no word. No layer names destiny 2, so it adds a word
    // but no character.
    Put<MstDestinyRouteRecord>(master,
        {{.Id = 10, .RouteType = A, .DestinyChoiceWord = {"stay"}},
            {.Id = 10, .RouteType = B, .DestinyChoiceWord = {"go"}},
            {.Id = 20, .RouteType = A, .DestinyChoiceWord = {"speak"}}});
    Put<MstWorldLayerRecord>(master, {{.Id = 5, .DestinyId = 1}});
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 50, .CharaId = 500, .AddNpcWorldLayer = 5, .DestinyRouteType = A},
            {.Id = 51, .CharaId = 510, .AddNpcWorldLayer = 5, .DestinyRouteType = B}});
    // The target style needs all three routes to match, in order. B, A, A does and gives 51; the
    // other cases give none.
    Put<MstKingSignRouteSettingRecord>(
        master, {{.Id = 9, .DestinyRoute1 = B, .DestinyRoute2 = A, .DestinyRoute3 = A, .PlayerStyleId = 51}});

    struct Case
    {
        std::array<int64_t, 3> Destinies;
        KingSignRoutes Routes;
        std::vector<int64_t> CharaIds;
        std::vector<std::string> Keywords;
        int64_t TargetStyle;
    };
    // In the second case destiny 2 has no word for B and is passed over. In the third all three
    // are the same destiny, and its last route, B, decides: "go" and 510, without "stay".
    for (const auto& [destinies, routes, charas, words, target] :
        {Case{{1, 2, 3}, {B, A, A}, {510}, {"go", "speak"}, 51}, Case{{1, 2, 3}, {A, B, A}, {500}, {"stay"}, 0},
            Case{{1, 1, 1}, {A, A, B}, {510}, {"go"}, 0}})
    {
        const MstKingSignRecord sign{
            .Id = 9, .DestinyId1 = destinies[0], .DestinyId2 = destinies[1], .DestinyId3 = destinies[2]};
        const auto result = GetRouteCharaAndKeyword(&sign, routes, master);
        EXPECT_EQ(result.CharaIds, charas);
        EXPECT_EQ(result.Keywords, words);
        const auto style = GetKingSignTargetStyle(&sign, routes, master);
        EXPECT_EQ(style ? style->Id : 0, target);
    }
}
