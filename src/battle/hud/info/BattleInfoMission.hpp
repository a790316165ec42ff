#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How somebody in this fight can be broken: when it begins, and whenever it is about one of them.
class BattleInfoMission final : public QelComponent
{
public:
    void Initialize(const MstBattleBreakConditionRecord* battleBreakConditionRecord);
    void Open(const EntityStatus* target);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _textMessage, _separator)); }
    void WhenCreated() override;
    void EachFrame() override { _life.Update(); }
    void WhenDisabled() override { _hold.reset(); }
    void SetText(const EntityStatus* target) const;
    Routine InOut(const char* clip);

    Handle<ClipPlayer> _clipPlayer;
    Handle<Label> _textMessage;
    std::string _separator; // between elements: English names would run together
    Ref<const MstBattleBreakConditionRecord> _battleBreakConditionRecord;
    std::optional<BattleNews::Hold> _hold; // the first time
    Coroutine _life;
};

} // namespace App
