/*
 * Shows over a foe what it is doing (found, call, question) and what it is (rare, or a level). The
 * list turns an ActionStatus into calls on the icon and remembers the last one. The icon shows one
 * action mark at a time and notes which of the other marks it hid for it, so that SetActionOff can
 * bring them back. While the last status isn't None, the list drops calls to SetRare and
 * SetBaAlert.
 */
#include "dungeon/hud/DungeonEnemyStatusIconList.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/PlaceOver.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEnemyStatusIcon)
HOVRA_COMPONENT(DungeonEnemyStatusIconList)

// ---- the marks

void DungeonEnemyStatusIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_found, _call, _question, _baAlert, _rare, _textBALevel));
    fields.BindOptional(NAMED(_statusImage, _goodIcon, _badIcon));
}

void DungeonEnemyStatusIcon::AnimationData::Show()
{
    // A mark that is already up is left alone, so repeated calls don't start "Default" over again.
    if (!Obj || Obj->IsActive())
        return;
    Obj->SetActive(true);
    UIUtil::Restart(Anim, "Default");
    if (Anim)
        Anim->PlayQueued("Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void DungeonEnemyStatusIcon::AnimationData::Hide() { UIUtil::SetDisplay(Obj, false); }

void DungeonEnemyStatusIcon::WhenCreated()
{
    for (AnimationData* mark : {&_found, &_call, &_question, &_baAlert, &_rare})
        mark->Hide();
    SetStatusLv(0);
}

void DungeonEnemyStatusIcon::WhenEnabled()
{
    // Marks still active when the icon comes back go straight on with "Loop" and skip the opening
    // "Default".
    for (const AnimationData* mark : {&_found, &_call, &_question, &_baAlert, &_rare})
        if (mark->IsShown())
            UIUtil::Restart(mark->Anim, "Loop");
}

void DungeonEnemyStatusIcon::ShowAction(AnimationData& mark)
{
    for (AnimationData* other : {&_found, &_call, &_question})
        if (other != &mark)
            other->Hide();
    mark.Show();
    // Read before the two are hidden below. It is |= because on a change from found to call the
    // mark is already hidden, and a plain assignment would forget it.
    _reserveEscape |= _rare.IsShown();
    _reserveBaAlert |= _baAlert.IsShown();
    _rare.Hide();
    _baAlert.Hide();
}

void DungeonEnemyStatusIcon::SetActionOff()
{
    for (AnimationData* mark : {&_found, &_call, &_question})
        mark->Hide();
    if (_reserveEscape)
        _rare.Show();
    if (_reserveBaAlert)
        _baAlert.Show();
}

bool DungeonEnemyStatusIcon::IsFree() const
{
    return !_baAlert.IsShown() && !_found.IsShown() && !_rare.IsShown() && !_call.IsShown();
}

void DungeonEnemyStatusIcon::SetRare(bool isShown)
{
    if (!isShown)
        _rare.Hide();
    else if (IsFree())
        _rare.Show();
}

void DungeonEnemyStatusIcon::SetBaAlert(int32_t lv)
{
    if (!IsFree())
        return;
    _textBALevel->Text = std::to_string(lv);
    _baAlert.Show();
}

void DungeonEnemyStatusIcon::SetStatusLv(int32_t addLv)
{
    // 0 hides the picture; 2 would show _goodIcon and -2 _badIcon.
    UIUtil::SetDisplay(_statusImage, addLv != 0);
    if (_statusImage && addLv != 0)
        _statusImage->Picture = addLv > 0 ? _goodIcon : _badIcon;
}

// ---- the list

void DungeonEnemyStatusIconList::Bind(SceneFields& fields) { fields.Bind(NAMED(_iconRoot, _statusIcon)); }
void DungeonEnemyStatusIconList::SetDisplay(bool isShown) { UIUtil::SetDisplay(_iconRoot, isShown); }

void DungeonEnemyStatusIconList::SetPos(const Camera* targetCamera, const SceneObject* target)
{
    PlaceOver(_iconRoot, targetCamera, target);
}

void DungeonEnemyStatusIconList::SetActionStatus(DungeonEnemyDefine::ActionStatus status)
{
    using ActionStatus = DungeonEnemyDefine::ActionStatus;
    if (!_statusIcon)
        return;
    const auto foes = Dungeon<FieldFoes>();
    // An alarmed foe gets the call mark when more than one is linked, and the found mark
    // otherwise, also when there is no FieldFoes.
    if (DungeonEnemyDefine::IsAlarmed(status))
        foes && foes->GetLinkEnemyNum() > 1 ? _statusIcon->SetActionCall() : _statusIcon->SetActionFound();
    else if (status == ActionStatus::NotFoundPlayer)
        _statusIcon->SetActionNotFound();
    else
        _statusIcon->SetActionOff();
    // Sounds only on the step away from None. From NotFoundPlayer to an alarmed status it stays
    // silent. The test needs the old status, so the new one is stored after it.
    if (status != ActionStatus::None && _lastActionStatus == ActionStatus::None)
        AudioManager::PlaySe(SeMap::BundleCue::Se_EnemyExclamation);
    _lastActionStatus = status;
}

void DungeonEnemyStatusIconList::SetLvAdd(int32_t addLv)
{
    if (_statusIcon)
        _statusIcon->SetStatusLv(addLv);
}

void DungeonEnemyStatusIconList::SetRare(bool isShown)
{
    // A call dropped here isn't remembered: whoever wants the change has to ask again once the
    // status is None.
    if (!_statusIcon || _lastActionStatus != DungeonEnemyDefine::ActionStatus::None || isShown == _rareDisplayStatus)
        return;
    _rareDisplayStatus = isShown;
    _statusIcon->SetRare(isShown);
}

void DungeonEnemyStatusIconList::SetBaAlert(int32_t lv)
{
    if (_statusIcon && _lastActionStatus == DungeonEnemyDefine::ActionStatus::None)
        _statusIcon->SetBaAlert(lv);
}

} // namespace App
