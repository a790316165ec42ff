#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/mission_names.hpp"

namespace App
{

// One star of a quest: quest/ResultStar.json
class QuestResultMissionItem final : public QelComponent
{
public:
    struct MissionItemData
    {
        bool OnOff = false; // it is won
        bool Changed = false; // just now
        bool IsLoose = false; // a first town's stars ask for less
        Text ItemName; // absent: what the layout says
    };

    void Setup(const MissionItemData& data);
    void StartIn(const Callback<void()>& onAnimFinish); // lights it, if it has just been won
    bool IsFinished() const { return _isFinished; }

private:
    void Bind(SceneFields& fields) override;
    Routine Light(Callback<void()> onAnimFinish);

    Handle<ClipPlayer> _simpleAnim; // "Default", "OffToOn", "OnLoop"
    Handle<Label> _itemOnText, _itemOffText, _looseText;
    MissionItemData _itemData;
    bool _isFinished = false;
};

// All stars of a quest, lit one after another.
class QuestResultMission final : public QelComponent
{
public:
    using MissionData = std::vector<QuestResultMissionItem::MissionItemData>;

    void PlayStart(MissionData missionData, Callback<void()> onAnimFinish); // told of each star that is lit
    bool IsFinished() const { return _isFinished; }

private:
    void Bind(SceneFields& fields) override;
    Routine Play(Callback<void()> onAnimFinish);

    Handle<ClipPlayer> _simpleAnim;
    std::vector<Handle<QuestResultMissionItem>> _items;
    bool _isFinished = false;
};

} // namespace App
