/*
 * A button for one fixed number of draws, which it keeps so that the listener added in WhenCreated
 * can pass on the number last set by Initialize.
 */
#include "box/EventGachaButton.hpp"

#include "art/sprites/AssetImage.hpp"
#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventGachaButton)

void EventGachaButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapOpen(_openNum); }});
}

void EventGachaButton::Initialize(int64_t openNum, int64_t openableNum, int64_t price)
{
    _openNum = openNum;
    // With 7 openable, a button for 10 is locked: it gets the cover and the lock sound, but its
    // tap still reaches OnTapOpen.
    const bool isLocked = openableNum < openNum;
    UIUtil::SetText(_buttonText, Message::Get(MstMessageTypeEnum::EventGachaExecute, {openNum}));
    UIUtil::SetText(_openNumText, std::to_string(price));
    UIUtil::SetDisplay(_cover, isLocked);
    UIUtil::SetButtonSeType(_button, isLocked ? SeMap::SystemType::Lock : SeMap::SystemType::Fix);
}

void EventGachaButton::SetIcon(const std::string& path) { ShowPicture(_iconImage, path); }

} // namespace App
