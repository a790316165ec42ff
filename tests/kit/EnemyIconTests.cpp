/*
 * Checks an enemy icon from its loading to its face, for an enemy that has a row, one that has
 * none, and one that becomes a secret.
 */
#include "kit/icons/EnemyIcon.hpp"
#include "records/master/enemy.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

using EnemyIconTest = CanvasFixture;

TEST_F(EnemyIconTest, AFaceOrASecret)
{
    Put<MstEnemyRecord>(MasterdataAccessor::Instance(), {{.Id = 1010100101000, .FaceIconPath = "Crab"}});
    std::string asked;
    Shelf::Start();
    Shelf::Make = [&asked](const std::string& path)
    {
        asked = path;
        return std::vector{Asset("picture", MakeRef<const Picture>())};
    };
    const auto make = [this](int64_t enemyId)
    {
        const auto icon = Make<EnemyIcon>("ui/EnemyIcon");
        icon->Initialize(enemyId);
        return icon;
    };
    const auto isSeen = [](const Handle<EnemyIcon>& icon)
    { return icon->GetSceneObject()->Children().front()->Get<Image>()->IsEnabled(); };

    // Enemy 5 has no row: its icon reports the id 0, and stays idle and unseen without ever
    // counting as loaded.
    const auto nobody = make(5);
    const auto crab = make(1010100101000);
    EXPECT_EQ(nobody->GetEnemyId(), 0);
    // The shelf still holds the picture back, and a half-loaded icon must show nothing.
    EXPECT_FALSE(isSeen(crab));
    Shelf::Open();
    RunFrames(4);
    EXPECT_TRUE(nobody->IsIdle());
    EXPECT_FALSE(nobody->IsLoadFinished());
    EXPECT_FALSE(isSeen(nobody));
    EXPECT_TRUE(crab->IsLoadFinished());
    EXPECT_TRUE(isSeen(crab));
    EXPECT_TRUE(asked.ends_with("Crab")) << asked;

    // Closed again, so that the moment between the old face and the secret's picture can be seen:
    // the crab must vanish at once.
    Shelf::IsOpen = false;
    crab->SetSecret();
    EXPECT_FALSE(isSeen(crab));
    Shelf::Open();
    RunFrames(4);
    EXPECT_TRUE(isSeen(crab));
    EXPECT_FALSE(asked.ends_with("Crab")) << asked;
}
