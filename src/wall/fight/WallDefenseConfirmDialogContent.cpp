/*
 * Asks how many shells to load and which attack to make, and hands both back as one reply. Ask
 * shares an answer with the content of the dialog; the slider only changes the preview, and a tap
 * on either attack card writes the answer and closes the dialog. Nothing is spent here.
 */
#include "wall/fight/WallDefenseConfirmDialogContent.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/ability.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/wall_defense.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseConfirmDialogContent)

namespace
{

std::string GetFullAttackEffects() // a line each
{
    const auto& master = Master();
    const auto& event = WallDefenseSystem::Instance()->WdRecord();
    const auto ability = event ? master.Get<MstAbilityRecord>().Get(event->FullAbilityId) : nullptr;
    std::string effects;
    // Elements without a text are skipped, so they leave no blank lines.
    for (const auto& element : GetAbilityElementList(ability, master))
        if (const std::string text = GetFullText(element); !text.empty())
            effects += text + "\n";
    return effects;
}

} // namespace

Reply<WallDefenseConfirmDialogContent::Choice> WallDefenseConfirmDialogContent::Ask(int64_t shellMax)
{
    // Shared with the content, which fills it in. If the dialog is closed without a choice, it
    // keeps its defaults, and the stamina of 0 tells the caller so.
    const Answer<Choice> choice;
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::WdBattleReady), "wall/WallDefenseConfirmDialogContent");
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->EnableCloseButton = true;
    dialog->InitializeContent<WallDefenseConfirmDialogContent>(shellMax, choice);
    co_yield DialogManager::OpenModal(dialog);
    co_return *choice;
}

void WallDefenseConfirmDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_shells, _textSpecialItemTitle, _textSpecialItemNumMax, _textSpecialItemNum, _textFullMessage,
        _normalAttack, _fullAttack));
}

void WallDefenseConfirmDialogContent::Initialize(int64_t shellMax, const Answer<Choice>& choice)
{
    _choice = choice;
    _currentSpecialItemNum = WallDefenseSystem::Instance()->GetSpecialItemCount();
    // The number in stock is set before this, since the preview subtracts from it.
    _shells->OnValueChanged = {this, [this](int64_t) { ShowShells(); }};
    _shells->Initialize({.InitNum = 0, .MinNum = 0, .HaveNum = _currentSpecialItemNum, .MaxNum = shellMax});
    ShowShells();
    UIUtil::SetText(
        _textSpecialItemTitle, Message::Get(MstMessageTypeEnum::WallDefenseSpecialWeapon, {"<size=70%>", "</size>"}));
    // The smaller limit is shown: with 3 shells in stock and a gun that takes 5, it reads /3.
    UIUtil::SetText(_textSpecialItemNumMax, "/" + std::to_string(std::min(_currentSpecialItemNum, shellMax)));
    UIUtil::SetText(_textFullMessage, GetFullAttackEffects());
    _normalAttack->Initialize(false, {this, [this] { Choose(WallDefenseSystem::StaminaNormalAttack); }});
    _fullAttack->Initialize(true, {this, [this] { Choose(WallDefenseSystem::StaminaFullAttack); }});
}

void WallDefenseConfirmDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Close) // the back key is heard here, too
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cancel);
}

// With 8 in stock and 3 on the slider it shows 8 → 5. The stock itself stays as it is.
void WallDefenseConfirmDialogContent::ShowShells()
{
    UIUtil::SetText(_textSpecialItemNum,
        Format("{0} → {1}", {_currentSpecialItemNum, _currentSpecialItemNum - _shells->GetUseNum()}));
}

void WallDefenseConfirmDialogContent::Choose(int64_t stamina)
{
    *_choice = {.Shells = _shells->GetUseNum(), .Stamina = stamina};
    // Only after the answer is written, because Ask reads it once the dialog has closed.
    _parentDialog->ForceClose();
}

} // namespace App
