#pragma once
#include "core/StateMachine.hpp"
#include "dungeon/hud/DungeonHpGaugeListItem.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "ui/BackKey.hpp"
#include "ui/RectTransInOut.hpp"

namespace App
{

// How the crew is, at the edge of the screen. Below it are the flasks; a tap on them asks who needs a sip. A line below
// those in front tells that others stand behind them.
class DungeonHpGaugeList final : public QelComponent
{
public:
    using Position = MstPartyUnitPositionEnum;
    using Units = std::map<Position, Ref<ClientPartyUnitData>>;

    // Who belongs to the party, then how each of them is.
    void SetSortedUnits(const Units& units);
    void SetCharaParam(const HpGaugeSetting& setting);
    void SetItemNum(int32_t num); // flasks

    void Recover(const HpGaugeSetting& setting); // by something else than a flask
    void Revival(const Units& units, const HpGaugeSetting& setting);
    void Show(bool onOff); // slides it in or out; that ends the question, too

private:
    enum class State
    {
        Init,
        Load, // faces
        Idle,
        AskRecover,
        Recover
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateLoad();
    void UpdateIdle();
    void EnterAskRecover();
    Routine UpdateRecover();
    void OnClickHerb();
    void OnClickClose();
    void OnClickRecover(Position position);

    DungeonHpGaugeListItem* Find(Position position) const;
    void SetDisplayOrder();
    void AdjustOrder();
    void ShowHerbInfo() const;
    void ShowAsking(bool isAsking);

    std::vector<Handle<DungeonHpGaugeListItem>> _items;
    Handle<RectTransInOut> _rectInOut;
    Handle<CanvasGroup> _canvasGroup;
    Handle<Label> _textHerbNum, _textHerbInfo, _textHerbInfoName, _textHerbInfoNum;
    Handle<AppButton> _herbButton, _closeButton;
    Handle<SceneObject> _touchBlock, _objHerbInfo, _subBorderLine;

    StateMachine<State> _stateMachine{State::Init};
    std::map<Position, std::pair<int64_t, int64_t>> _members; // owner and style
    bool _changeOrder = false;
    int32_t _itemNum = 0;
    Position _recoverPosEnum = Position::Max;
    BackKeyUtil _backKey;
};

} // namespace App
