#pragma once
#include "core/App.hpp"
#include "core/SceneDefine.hpp"
#include "engine/Coroutine.hpp"
#include "records/master/gacha.hpp"
#include "records/user/item_model.hpp"

#include <map>
#include <set>
#include <string>

namespace App
{

class GachaMenuSequence;

// The way to Lost Property, and what everybody uses who shows a coat or a Glim that has just found its owner.
class GachaManager
{
public:
    struct MenuSetting
    {
        static constexpr auto Scene = SceneDefine::StaticScene::GachaMenu;
        bool IsPrologue = false;
        int64_t DefaultGachaId = 0; // shown first; 0: as the menu likes
    };

    struct OpenSetting
    {
        static constexpr auto Scene = SceneDefine::StaticScene::GachaOpen;
        bool IsLottery = false; // begins with the film
        bool ShowResult = false; // ends with all of it on one page, from where the player may draw again
        bool BarStampCollected = false; // the card of stamps has just become full
        int64_t BeforeBarStamp = 0, AfterBarStamp = 0;
        bool FixLottery = false; // what comes was settled in advance
        MstGachaDisplayTypeEnum DisplayType = MstGachaDisplayTypeEnum::None;
        List<Ref<ItemModel>> ItemModels, BonusItemModels;
        List<Ref<ItemModel>> AddItemModels; // what came of them, such as what stands for a coat that the player has
        Ref<const MstGachaSetRecord> GachaSetRecord;
        bool AutoResumeHomeBgm = true;
        bool StaysCovered = false; // the loading screen stands afterwards
        std::set<int64_t> NewStyles, NewSpirits; // already shown as new

        static OpenSetting OfStyle(int64_t styleId); // that joins without a draw
    };

    static void Join(); // the folders below

    // Ends behind the loading screen, which the menu takes away.
    static Routine GotoMenu(MenuSetting setting, bool loadAdditive);
    // Over the scene that is there. The callback is told when that is to hide, and when it is back: false, true. It may
    // happen more than once.
    static Routine Open(OpenSetting setting, Callback<void(bool isDisplayed)> callback = {});

    static std::string GetGachaMenuSceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::GachaMenu); }
    static Handle<GachaMenuSequence> GetGachaMenuSequence();

    static void SaveStepUpCurrentLoopNum(int64_t gachaSetId, int32_t loopNum);
    static void Clear();

    static inline int64_t ExchangeGachaId = 0; // whose stamps the menu offers to exchange when it is back
    static inline Ref<OpenSetting> RetryOpenSetting; // played after the one that runs
    static inline std::map<int64_t, int64_t> StepUpLatestLoopNumTable; // the round before the last draw, by its set
};

} // namespace App
