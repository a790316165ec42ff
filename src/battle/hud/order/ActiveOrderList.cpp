/*
 * Keeps a row of pooled items in step with the order in which the fighters act. UpdateList takes
 * that order from the battle, gives back the items of those dead or gone, moves the others and
 * rents items for newcomers. The figures placed are kept in _characterActors, which Focus and the
 * information dialog use to find a position. While items fly in, a hold on the battle news is
 * kept, and arrows appear when the row is longer than a page.
 */
#include "battle/hud/order/ActiveOrderList.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/hud/sheet/CharacterBattleInfoDialogContent.hpp"
#include "records/master/tutorial.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ActiveOrderList)

void ActiveOrderList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_prefab, _nullContents, _scrollView, _buttonArrowLeft, _buttonArrowRight));
}

void ActiveOrderList::WhenCreated()
{
    _activeOrderListItemPool.Initialize(_prefab, _nullContents, ActiveOrderListItemNum);
    UIUtil::AddListener(_buttonArrowLeft, {this, &ActiveOrderList::OnArrowLeft});
    UIUtil::AddListener(_buttonArrowRight, {this, &ActiveOrderList::OnArrowRight});
    SetArrowDisplay();
    BattleNews::OnOrderShown.Add({this, &ActiveOrderList::Begin});
    BattleNews::OnActiveSkill.Add({this, &ActiveOrderList::SetSkill});
    BattleNews::OnMark.Add({this, &ActiveOrderList::ShowMark});
}

ActiveOrderListItem* ActiveOrderList::Find(const CharacterActor* characterActor) const
{
    const auto found = std::ranges::find_if(
        _items, [characterActor](const auto& item) { return item->GetCharacterActor() == characterActor; });
    return found == _items.end() ? nullptr : static_cast<ActiveOrderListItem*>(*found);
}

// Not before the fight has been introduced.
void ActiveOrderList::Begin()
{
    BattleNews::OnOrder.Add({this, &ActiveOrderList::UpdateList});
    // Order news sent before the line above went unheard, so the row is filled once by hand.
    UpdateList();
}

void ActiveOrderList::UpdateList()
{
    const auto system = NormalBattleSystem::Instance();
    if (!system)
        return;
    std::vector<CharacterActor*> order = system->ActiveOrder();
    std::erase_if(order, [](const CharacterActor* figure) { return IsNullOrDead(figure); });
    // This comes before the loop below, so that the items given back can be rented for newcomers
    // in the same update.
    std::erase_if(_items,
        [&](const auto& item)
        {
            const bool isGone = std::ranges::find(order, item->GetCharacterActor()) == order.end();
            if (isGone)
                _activeOrderListItemPool.Return(item);
            return isGone;
        });

    _characterActors.clear();
    for (CharacterActor* figure : order)
    {
        // The index counts the figures placed so far, so one without room leaves no gap: if the
        // third gets no item, the fourth can take index 2.
        const int index = int(_characterActors.size());
        if (ActiveOrderListItem* const item = Find(figure))
            item->SetIndex(index);
        else if (const auto added = _activeOrderListItemPool.Rent(true, _nullContents))
        {
            added->OnLongPress = {this, &ActiveOrderList::OpenInformation};
            added->SetCharacter(figure, index);
            // Items stand here in the order they were rented, not the order of acting; the index
            // given to each item tells its place.
            _items.push_back(added);
        }
        else
            continue; // there is no room
        _characterActors.push_back(figure);
    }
    // Any item can tell the x of any index. With five figures, index 5 lies just behind the last
    // one, and its x is the width of the contents.
    _nullContents->GetRect()->SetWidth(_items.empty() ? 0 : _items.front()->GetX(int(_characterActors.size())));
    SetArrowDisplay();
    HoldWhileMoving();
}

void ActiveOrderList::SetSkill(CharacterActor* attacker, const MstSkillRecord* skill)
{
    if (skill && attacker)
        for (const auto& item : _items)
            item->SetSkill(skill, attacker->Status.get());
}

void ActiveOrderList::ShowMark(EntityStatus* status, BattleNews::Mark mark)
{
    ActiveOrderListItem* const item = Find(FigureOf(status));
    if (!item)
        return;
    switch (mark)
    {
    case BattleNews::Mark::Damage: return item->ExecDamage();
    case BattleNews::Mark::Heal: return item->ExecHeal();
    case BattleNews::Mark::Dead: return item->ExecDead();
    case BattleNews::Mark::Break: return item->ExecBreak();
    }
}

// The prologue's lessons leave it out.
void ActiveOrderList::OpenInformation(const CharacterActor* characterActor) const
{
    using enum MstTutorialTypeEnum;
    // The test below relies on the prologue battles forming one unbroken range in the enum.
    const auto tutorial = BattleCore::Instance()->Setting->Tutorial;
    const auto found = std::ranges::find(_characterActors, characterActor);
    if (NormalBattleSystem::Instance()->IsUserInput() && found != _characterActors.end()
        && (tutorial < PrologueBattle01 || tutorial > PrologueBattle03))
        CharacterBattleInfoDialogContent::Open(_characterActors, int(found - _characterActors.begin()));
}

// ---- who flies in

bool ActiveOrderList::IsStateMoveIn() const { return std::ranges::any_of(_items, &ActiveOrderListItem::IsStateMoveIn); }

bool ActiveOrderList::IsMoveInAnimation() const
{
    return std::ranges::any_of(_items, &ActiveOrderListItem::IsMoveInAnimation);
}

void ActiveOrderList::HoldWhileMoving()
{
    // The hold is made once and kept through the whole movement, though this runs every frame.
    if (!IsActiveAndEnabled() || !IsMoveInAnimation())
        _hold.reset();
    else if (!_hold)
        _hold.emplace(BattleNews::Show::Order);
}

// Once the last one has arrived, all lose their large numbers together.
void ActiveOrderList::AfterFrame()
{
    // The exchange remembers the last frame's answer, so the loop runs only in the frame where
    // moving in turns from true to false.
    if (const bool isMoveIn = IsStateMoveIn(); std::exchange(_isMoveIn, isMoveIn) && !isMoveIn)
        for (const auto& item : _items)
            item->MoveInOut();
    HoldWhileMoving();
}

// ---- more than a page

float ActiveOrderList::GetScrollRate() const
{
    // One page as a share of the way the row can scroll: a page of 600 in contents of 1800 with a
    // view of 600 gives 0.5. The divisor is above 0 only while the contents are wider than the
    // view.
    return _items.empty() ? 0 : _items.front()->GetX(ItemMax) / (GetWidth() - GetViewWidth());
}

void ActiveOrderList::SetArrowDisplay()
{
    constexpr float Near = 1e-4f;
    const bool isLong = _items.size() > size_t(ItemMax);
    UIUtil::SetDisplay(_buttonArrowLeft, isLong && Place() > Near);
    UIUtil::SetDisplay(_buttonArrowRight, isLong && Place() < 1 - Near);
    // A row that has shrunk to one page has lost its arrows, so it must scroll back to the start
    // by itself. Testing Place keeps this from starting again when the tween ends and calls this
    // method.
    if (!isLong && GetWidth() > GetViewWidth() && Place() > Near)
        SetNormalizedPos(0);
}

void ActiveOrderList::SetNormalizedPos(float value)
{
    // A step beyond either end stops there, so 0.8 and another 0.5 give 1. The arrows depend on
    // the place reached and are therefore set again at the end.
    Tween::Go(Place(), std::clamp(value, 0.0f, 1.0f), 0.2f, {this, &ActiveOrderList::Scroll},
        {.OnComplete = {this, &ActiveOrderList::SetArrowDisplay}});
}

void ActiveOrderList::Scroll(float share) { _scrollView->SetNormalizedPosition({share, 0}); }

void ActiveOrderList::Focus(const CharacterActor* characterActor)
{
    const auto found = std::ranges::find(_characterActors, characterActor);
    if (found == _characterActors.end())
        return;
    // There is an item to ask here, since a figure enters _characterActors only when it has one.
    const float place = _items.front()->GetX(int(found - _characterActors.begin()));
    // The contents move left, hence the minus: a place of 900 in 1500 with a view of 1000 gives
    // -500. The inner max keeps the upper bound from dropping below 0, which std::clamp doesn't
    // allow.
    _scrollView->SetOffset({-std::clamp(place, 0.0f, std::max(GetWidth() - GetViewWidth(), 0.0f)), 0});
}

} // namespace App
