/*
 * Draws one card of the roll, with frame, face, chain, time and marks, and reports taps and
 * selection. WhenCreated wires the events once, and Initialize may then be given one target after
 * another, as the events look up _data when they fire. InitializeIconMode uses the same card as a
 * mere picture of an enemy set, without target or button.
 */
#include "wall/fight/WallDefenseTargetListItem.hpp"

#include "base/Log.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/enemy.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseTargetListItem)

namespace
{

size_t GetFrame(MstWdEnemyTypeEnum enemyType)
{
    using enum MstWdEnemyTypeEnum;
    // The result is an index into _frames. The three boss types share frame 4, and Invalid is
    // drawn like Weak.
    switch (enemyType)
    {
    case Invalid:
    case Weak: return 0;
    case Strong: return 1;
    case Majin: return 2;
    case Apostle: return 3;
    case WeakBoss:
    case WeakSpecialBoss:
    case WeakProgressGoalBoss: return 4;
    }
    // Reached only by a value outside the cases above, which gets the plain frame and a warning
    // instead of no frame.
    Log::Warning("wall", "no frame for foes of type ", int(enemyType));
    return 0;
}

} // namespace

void WallDefenseTargetListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _rollSelectorItem, _enemyFace, _frames, _chain, _chainText, _remainTime, _requestMark,
        _attackedMark, _newMark));
}

void WallDefenseTargetListItem::WhenCreated()
{
    // Hands over the scene object and not the id, because the list uses it to turn the roll to
    // this card.
    UIUtil::AddListener(_button, {this, [this] { OnTapAction(GetSceneObject()); }});
    const auto tell = [this](const Callback<void(int64_t)>& action)
    {
        // In icon mode there is no target, so selecting or leaving the card reports nothing.
        if (_data)
            action(_data->DataId);
    };
    _rollSelectorItem->OnSelectAction = {this, [this, tell] { tell(OnSelectAction); }};
    _rollSelectorItem->OnDeselectAction = {this, [this, tell] { tell(OnDeselectAction); }};
}

void WallDefenseTargetListItem::Initialize(const Ref<WallDefenseTargetData>& target)
{
    using enum WallDefenseTargetData::Kind;
    _data = target;
    UIUtil::SetText(_chainText, std::to_string(target->GetChain()));
    _remainTime->Initialize(target);
    // Each kind has its own mark, so at most one of the three is on.
    UIUtil::SetDisplay(_requestMark, target->TargetKind == Help);
    UIUtil::SetDisplay(_attackedMark, target->TargetKind == Attacked);
    UIUtil::SetDisplay(_newMark, target->TargetKind == Own);
    ShowFoe(target->GetEnemyTypeEnum(), target->GetEnemyId());
}

void WallDefenseTargetListItem::InitializeIconMode(MstWdEnemyTypeEnum enemyType, int64_t enemySetId)
{
    // Drops a target from earlier use, so that the selection events fall silent.
    _data = nullptr;
    _remainTime->Initialize(nullptr);
    for (const auto& part : {_chain, _requestMark, _attackedMark})
        UIUtil::SetDisplay(part, false);
    _button->SetEnabled(false);
    // The set has no face of its own; its leader stands for it.
    const auto leader = GetLeaderEnemyRecord(Master(), enemySetId);
    ShowFoe(enemyType, FieldOf(leader, &MstEnemyRecord::Id));
}

void WallDefenseTargetListItem::ShowFoe(MstWdEnemyTypeEnum enemyType, int64_t enemyId)
{
    // Turns on the matching frame and turns off the others, so a reused card does not show two.
    for (size_t i = 0; i < _frames.size(); ++i)
        UIUtil::SetDisplay(_frames[i], i == GetFrame(enemyType));
    // Hidden first, so without an enemy id the card shows no face instead of the last one.
    UIUtil::SetDisplay(_enemyFace, false);
    if (enemyId > 0)
        SpriteManager::SetEnemyFace(_enemyFace, GetEnemySpriteType(enemyType), enemyId, _loadInfo);
}

} // namespace App
