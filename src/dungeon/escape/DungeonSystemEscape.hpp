#pragma once
#include "dungeon/escape/EscapeRace.hpp"
#include "dungeon/run/DungeonSystem.hpp"
#include "engine/ClipPlayer.hpp"
#include "hub/event/EscapeResultData.hpp"

namespace App
{

class DungeonHalfwayPointObject;
class EscapePause;

// A run from the tide: a clock goes with it, also through its fights, and a line closes in on the crew. Who is too slow
// loses. It ends at the event's screen, or where the player wants to go after a defeat.
class DungeonSystemEscape final : public DungeonSystem
{
public:
    bool IsOver() const; // out of time, or behind the line
    bool IsDisableCallback() const override;

    // ---- what helps: EscapeItems.cpp

    bool OnTouchDungeonItemObject(DungeonItemObject* object) override;

private:
    void Bind(SceneFields& fields) override;

    // ---- the field

    void SetupDungeonStart() override;
    bool SpawnCrew() override;
    void OnTouchHalfwayPoint(DungeonHalfwayPointObject* point);
    void OnClickInventoryTreasure() override {}
    void SetDisplay(DisplayFlag flag, bool isShown) override;
    void SetBattlePower() override;
    Routine UpdateActorModel() override; // only who leads is seen
    void OnBackgroundChange(bool isBehind) override;

    // ---- play

    Routine UpdatePlayStart() override;
    bool ClearsMessages() override { return false; } // they tell what a fight has brought
    Routine UpdatePlay() override;
    Routine UpdatePause() override;
    void UpdateRace(); // a frame goes by
    void UpdateEscapeLine(float seconds);
    void PlayDangerAnimation(bool isDanger);
    float GetPlayerWay() const; // as seen from the line
    void SetMiniMapEnabled(bool isEnabled);

    // ---- fights: EscapeBattles.cpp

    Ref<BattleBasicData> CreateBattleBasicData(const EventRT_Battle& ev) override;
    Routine UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry) override;
    Routine UpdateBattleEndWait() override;
    void TakeBattleItems();

    // ---- items: EscapeItems.cpp

    void HoldTreasure(int32_t symbolNo) override;
    void TellItem(const TreasureData& drawn) override;
    void GetEscapeDungeonItem(const Ref<ItemModel>& item);
    std::string UseItem(MstDungeonItemEnum item); // what is said of it; empty for one that does nothing here
    void RecoverParty();

    // ---- the end: EscapeResult.cpp

    Routine UpdateResult() override;
    Routine ShowWon(EscapeResultStartData startData);
    Routine ShowGameOver();
    Routine OpenResultScene();
    Routine CloseResultScene();
    Routine UpdateLastProcess() override;

    static constexpr float InvisibleTime = 20, ItemStopTime = 20; // seconds

    Handle<ClipPlayer> _dangerAreaEffect; // over everything, while the line will come past the crew
    Handle<EscapePause> _escapePause; // once it was asked for
    EscapeRace _race;
    bool _isDanger = false;
    SceneDefine::StaticScene _returnScene = SceneDefine::StaticScene::Escape;
};

} // namespace App
