/*
 * Shows the sheet of one fighter in a dialog and lets the player page through the others. Open
 * passes the fighters and the first index to the dialog, Initialize keeps them, and Show fills all
 * the panels for one index. Next finds the neighbour who is still alive, which also decides
 * whether an arrow is shown.
 */
#include "battle/hud/sheet/CharacterBattleInfoDialogContent.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"
#include "ui/layout/ScreenFit.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterBattleInfoDialogContent)

namespace
{

constexpr float WidthWithArrows = 1400; // they hang over both sides of the dialog

} // namespace

void CharacterBattleInfoDialogContent::Open(const Characters& characterActors, int index)
{
    // Does nothing while the battle is paused or another dialog is open.
    if (NormalBattleSystem::IsBattlePause() || DialogManager::IsOpenDialog())
        return;
    const auto dialog = MakeRef<Dialog::Setting>("", "battle/CharacterBattleInfo");
    dialog->InitializeContent<CharacterBattleInfoDialogContent>(characterActors, index);
    DialogManager::OpenModeless(dialog);
}

void CharacterBattleInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_scrollView, _characterBasicInfo, _characterResistInfo, _characterAilmentInfo,
        _characterAbilityInfo, _characterStatusEffectInfo, _characterTextInfo, _buttonLeft, _buttonRight));
}

void CharacterBattleInfoDialogContent::WhenCreated()
{
    UIUtil::AddListener(_buttonLeft, {this, &CharacterBattleInfoDialogContent::OnTapLeft});
    UIUtil::AddListener(_buttonRight, {this, &CharacterBattleInfoDialogContent::OnTapRight});
    if (const auto dialog = GetSceneObject()->GetInParents<TallWindowFit>())
        dialog->Width = WidthWithArrows;
}

void CharacterBattleInfoDialogContent::Initialize(Characters characterActors, int index)
{
    _characterActors = std::move(characterActors);
    // Has to come before Show, because the ability list copies the callback into its rows as they
    // are filled.
    _characterAbilityInfo->OnClickAction =
        _characterStatusEffectInfo->OnClickAction = {this, &CharacterBattleInfoDialogContent::OpenTextInfo};
    Show(index);
}

void CharacterBattleInfoDialogContent::Show(int index)
{
    // Set before the arrows, which are worked out from _index. Both come before the check for a
    // missing fighter, so the arrows are right even then.
    _index = index;
    UpdateArrowDisplay();
    // Throws if the index is outside the list, so callers must pass a valid one.
    const Handle<CharacterActor> figure = _characterActors.at(size_t(index));
    if (!figure)
        return; // fell just now
    const EntityStatus& fighter = *figure->Status;
    _parentDialog->SetTitle(
        Message::Get(fighter.Group() == ActorGroup::Player ? MstMessageTypeEnum::CharacterInformation
                                                           : MstMessageTypeEnum::EnemyInformation));
    _characterBasicInfo->Initialize(fighter);
    _characterAbilityInfo->Initialize(fighter);
    _characterStatusEffectInfo->Initialize(fighter);
    _characterResistInfo->Initialize(fighter);
    _characterAilmentInfo->Initialize(fighter);
    // An open text belongs to the fighter shown before, so it is closed, and the view goes back to
    // its start.
    _characterTextInfo->Close();
    _scrollView->SetOffset({});
}

// Skips the fallen. With four fighters, _index 1 and number 2 dead, Next(1) gives 3; if 3 is dead
// too it gives 1, so getting _index back means there is nobody that way.
int CharacterBattleInfoDialogContent::Next(int step) const
{
    for (int index = _index + step; index >= 0 && index < int(_characterActors.size()); index += step)
        if (!IsNullOrDead(_characterActors[size_t(index)]))
            return index;
    return _index;
}

void CharacterBattleInfoDialogContent::UpdateArrowDisplay() const
{
    UIUtil::SetDisplay(_buttonLeft, Next(-1) != _index);
    UIUtil::SetDisplay(_buttonRight, Next(1) != _index);
}

void CharacterBattleInfoDialogContent::OpenTextInfo(const std::string& text, Vector3 pos)
{
    // An entry without a text closes the box instead of opening an empty one.
    if (text.empty())
        return _characterTextInfo->Close();
    _characterTextInfo->GetTransform()->SetPosition(pos);
    _characterTextInfo->Open(text);
}

} // namespace App
