/*
 * Fills a dialog in one of two forms, a caution with a question or a plain refusal, and plays the
 * sound for its buttons.
 */
#include "drama/destiny/DestinyChoiceCautionDialogContent.hpp"

#include "audio/AudioManager.hpp"
#include "drama/destiny/DestinyChoicePart.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceCautionDialogContent)

void DestinyChoiceCautionDialogContent::Initialize(std::string confirmMessage)
{
    // Both forms set all three displays, so either can follow the other without leaving old text
    // on screen.
    UIUtil::SetDisplay(_caution, true);
    UIUtil::SetDisplay(_message, true);
    UIUtil::SetDisplay(_messageAlreadySelected, false);
    DestinyChoiceText::Set(_message, confirmMessage);
}

void DestinyChoiceCautionDialogContent::InitializeAlreadySelected(std::string message)
{
    UIUtil::SetDisplay(_caution, false);
    UIUtil::SetDisplay(_message, false);
    UIUtil::SetDisplay(_messageAlreadySelected, true);
    DestinyChoiceText::Set(_messageAlreadySelected, message);
}

void DestinyChoiceCautionDialogContent::Click(Dialog::ButtonType type)
{
    // Other button types make no sound here.
    if (type == Dialog::ButtonType::No)
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cancel);
    else if (type == Dialog::ButtonType::Yes || type == Dialog::ButtonType::Ok) // the one button of a refusal
        AudioManager::PlaySe(SeMap::BundleCue::Se_DestinyChoice_Fix);
}

} // namespace App
