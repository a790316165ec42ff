/*
 * Holds the shared groundwork of a run: access to the current one, the binding of its scene's
 * objects, and the data that it is started with and keeps.
 */
#include "dungeon/run/RunBase.hpp"

#include "dungeon/hud/DungeonAdvLoading.hpp"
#include "dungeon/run/DungeonSystem.hpp"

namespace App
{

// The conversion to the base needs the full DungeonSystem class, which the header only declares.
RunBase* RunBase::Current() { return DungeonSystem::Instance(); }

HOVRA_COMPONENT(DungeonBasicRoot)

void DungeonBasicRoot::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(PlayerRoot, EnemyRoot, ObjectRoot, DisplayRoot, CanvasRoot, MainCamera, UICameraCanvas));
    fields.BindOptional(NAMED(EffectRoot, MiniMapRoot, EncountRoot, VarnelRoot, CutInRoot, WindowRoot, UICamera,
        UICanvas, ScreenBg, AdvLoading, TransformUICamaraCanvasSafeAreaBack));
}

// The party is cloned, so wounds and changes during the run do not reach the start data; a missing
// party stays null. Music and ambience keep their defaults when the dungeon has no record.
DungeonInfo::DungeonInfo(const DungeonStartData& start)
    : QuestId(start.QuestId),
      WorldLayerId(start.WorldLayerId),
      DungeonId(start.DungeonId),
      QuestElementSubId(start.QuestElementSubId),
      EventId(start.EventId),
      RescueLayer(start.RescueLayer),
      RescueFloor(start.RescueFloor),
      Restart(start.Restart),
      SystemMode(start.SystemMode),
      IsNeedHpInitialized(start.IsNeedHpInitialized),
      IsInheritParty(start.IsInheritParty),
      LotData(start.LotteryData),
      PartyData(start.PartyData ? start.PartyData->Clone() : nullptr),
      OnClickTransitionScene(start.OnClickTransitionScene)
{
    if (const auto dungeon = Master().Get<MstDungeonRecord>().Get(DungeonId))
    {
        BgmId = dungeon->BgmId;
        AmbId = dungeon->AmbId;
    }
}

void DungeonInfo::ClearDungeonStart()
{
    // What the start data brought, such as ids, party and lottery data, is left alone.
    EnemyInfo.Clear();
    EncountInfo.Clear();
    BattleInfo.Clear();
    ResultInfo.Clear();
}

} // namespace App
