/*
 * Keeps a row of point items and its number labels in step with the acting character. BattleNews
 * supplies the character and the turn's start and end; EachFrame then polls the status and the
 * battle system. UpdateBp compares both numbers with the ones last shown and redraws on a change,
 * and UpdateItems gives each item its type.
 */
#include "battle/hud/controls/BpGauge.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BpGauge)

void BpGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _textBps));
    fields.BindOptional(NAMED(_nullBp, _items, _clipPlayer));
}

void BpGauge::WhenCreated()
{
    UIUtil::SetDisplay(_root, false);
    BattleNews::OnBpGauge.Add({this, &BpGauge::SetCharacter});
    BattleNews::OnTurn.Add({this, [this](bool isIn) { PlayAnimation(isIn ? "Default" : "Out"); }});
}

void BpGauge::SetCharacter(CharacterActor* characterActor)
{
    _characterActor = characterActor;
    UIUtil::SetDisplay(_root, characterActor && characterActor->Group == ActorGroup::Player);
    // Forgets what was shown, so that UpdateBp redraws for the new character even if the numbers
    // are the same. The items are reset before that call, since it moves them on from their
    // waiting state.
    _current = _activeBp = -1;
    for (size_t i = 0; i < _items.size(); ++i)
        _items[i]->Initialize(int(i));
    UpdateBp();
}

void BpGauge::PlayAnimation(const char* stateName) const { UIUtil::Restart(_clipPlayer, stateName); }

void BpGauge::EachFrame()
{
    UpdateBp();
    if (const auto core = BattleCore::Instance())
        UIUtil::SetDisplay(_nullBp, !core->InvalidSkill);
}

void BpGauge::UpdateBp()
{
    const auto system = NormalBattleSystem::Instance();
    const bool isTurn = system
        && (system->GetState() == NormalBattleSystem::State::InitTurn
            || system->GetState() == NormalBattleSystem::State::InTurn);
    // Outside these two states the gauge keeps its last look; EachFrame catches up once the turn
    // is on.
    if (!isTurn || !_characterActor)
        return;
    const EntityStatus& status = *_characterActor->Status;
    const int32_t current = status.CurrentBp(), activeBp = system->ActiveBp();
    if (current == _current && activeBp == _activeBp)
        return;
    _current = current;
    _activeBp = activeBp;
    for (const auto& label : _textBps)
        UIUtil::SetText(label, std::to_string(current));
    UpdateItems(current);
}

// The newest ones go first.
void BpGauge::UpdateItems(int32_t count)
{
    using enum BpGaugeItem::Type;
    const EntityStatus& status = *_characterActor->Status;
    // With a maximum of 5, a count of 3 and an active 2, item 0 is On, 1 and 2 are Use, 3 and 4
    // are Off, and later ones None. An active 4 would exceed the count, so all three stay On.
    // GetBpState is asked only for indices below the count.
    for (int32_t i = 0; i < int32_t(_items.size()); ++i)
        _items[size_t(i)]->SetType(i >= status.GetMaxBattlePoint() ? None
                : i >= count                                       ? Off
                : i >= count - _activeBp && _activeBp <= count     ? Use
                                                                   : On,
            i < count ? status.GetBpState(i) : EntityStatus::BpState::Normal);
}

} // namespace App
