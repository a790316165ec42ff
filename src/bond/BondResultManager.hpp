#pragma once
#include "audio/CueMaps.hpp"
#include "bond/BondStoryResult.hpp"
#include "core/SingletonComponent.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "results/ResultWorldLayerBondUp.hpp"

#include <optional>

namespace App
{

void JoinBond(); // tells runs of stories what came of them, from start-up on

struct BondResultStartData
{
    int64_t WorldLayerId = 0;
    MstQuestDifficultyEnum Difficulty{}; // of the quest that the story belongs to
    StoryProgress::UnlockDramaResult UnlockDramaResult; // for whoever asks
    Ref<App::DramaResult> DramaResult; // its words are shown
    std::optional<BondStoryResult::Setting> ProgressSetting;
    std::optional<ResultWorldLayerBondUp::Setting> WorldLayerBondUpSetting;
    // What the story has opened on anybody's board. Absent: the boards are worked out anew to find it.
    std::optional<ClientAbilityPanelList> AwakenedPanels;
    int64_t BeforeCharaLvMax = 0, AfterCharaLvMax = 0;
    std::optional<BgmMap::BundleCue> RequestBgmCue; // begins with the first page that has music
};

// Shows what a story or a meal has brought, in a scene of its own above the screen: new words, the crew's rope, the
// character's stories, memories that came back.
//   co_yield BondResultManager::Instance()->NoticeBondResult(startData);
//   co_yield BondResultManager::Instance()->Unload("CampSystem");   // in any case
// When there was something to show, the loading screen stands in between.
class BondResultManager final : public SingletonComponent<BondResultManager>
{
public:
    Routine NoticeBondResult(BondResultStartData startData);
    Routine Unload(std::string returnActiveSceneName);
};

} // namespace App
