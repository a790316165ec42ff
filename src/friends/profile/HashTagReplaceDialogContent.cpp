/*
 * Lets the player choose which of their tags gives way to a new one. Ask opens the modal,
 * Initialize fills the rows from the player's profile and keeps the new tag, Select records the
 * row, and GetChosen returns the whole list with the new tag in that place.
 */
#include "friends/profile/HashTagReplaceDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "friends/profile/HashTags.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(HashTagReplaceDialogContent)

Routine HashTagReplaceDialogContent::Ask(std::string hashTag, Callback<void()> onComplete)
{
    const auto dialog = MakeSetting("profile/HashTagReplaceDialogContent", MstMessageTypeEnum::Decide);
    dialog->InitializeContent<HashTagReplaceDialogContent>(std::move(hashTag), std::move(onComplete));
    return DialogManager::OpenModal(dialog);
}

void HashTagReplaceDialogContent::Initialize(std::string hashTag, Callback<void()> onComplete)
{
    _replaceText = std::move(hashTag);
    _onComplete = std::move(onComplete);
    const auto own = GetHashTags(Hub()->User().Profile);
    for (size_t i = 0; i < _buttons.size(); ++i)
    {
        // GetHashTags pads its list to HashTagCount, so own[i] exists as long as no more buttons
        // than that are bound.
        UIUtil::SetText(_texts[i], "#" + own[i]);
        UIUtil::AddListener(_buttons[i], {this, [this, i] { Select(i); }});
    }
    // Brings shadows and index into step, so a choice stands before the first tap.
    Select(0);
}

void HashTagReplaceDialogContent::Select(size_t index)
{
    _selectedIndex = index;
    for (size_t i = 0; i < _shadow.size(); ++i)
        UIUtil::SetDisplay(_shadow[i], i != index);
}

List<Text> HashTagReplaceDialogContent::GetChosen() const
{
    auto hashTags = GetHashTags(Hub()->User().Profile);
    hashTags[_selectedIndex] = _replaceText;
    return hashTags;
}

} // namespace App
