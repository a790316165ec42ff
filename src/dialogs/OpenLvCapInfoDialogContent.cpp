#include "dialogs/OpenLvCapInfoDialogContent.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(OpenLvCapInfoDialogContent)

void OpenLvCapInfoDialogContent::Initialize(int oldLv, int newLv, MessageType msgType)
{
    UIUtil::SetText(_oldLvMaxNumText, std::to_string(oldLv));
    UIUtil::SetText(_newLvMaxNumText, std::to_string(newLv));
    UIUtil::SetText(_message,
        Message::Get(msgType == MessageType::Normal ? MstMessageTypeEnum::MsgMemberLvLimitBreak
                                                    : MstMessageTypeEnum::MsgMemberLvLimitBreakByLayerClear));
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_UpperLimit);
}

} // namespace App
