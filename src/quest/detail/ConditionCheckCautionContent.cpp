/*
 * Sets up one caution about the party in a single pass: both buttons are wired whatever the type,
 * then the type decides the texts and which button can be seen.
 */
#include "quest/detail/ConditionCheckCautionContent.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(ConditionCheckCautionContent)

void ConditionCheckCautionContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_might, _recommendMightText, _currentMightText, _cautionTitle, _cautionMessage, _partyEditButton,
        _abilityPanelButton));
}

void ConditionCheckCautionContent::Initialize(Setting setting)
{
    using enum MstMessageTypeEnum;
    const auto addWay = [this](AppButton* button, const Callback<void()>& onTap)
    {
        // The caller's callback comes first, so it runs while the dialog is still there; the close
        // follows it.
        UIUtil::AddListener(button,
            {this, [this, onTap]
                {
                    onTap();
                    _parentDialog->ForceClose();
                }});
    };
    addWay(_partyEditButton, setting.OnTapPartyEdit);
    addWay(_abilityPanelButton, setting.OnTapAbilityPanel);

    const bool isMight = setting.CautionType == Type::Might, isGuest = setting.CautionType == Type::AbilityPanelGuest;
    UIUtil::SetDisplay(_might, isMight);
    UIUtil::SetText(_recommendMightText, std::to_string(setting.RecommendMight));
    UIUtil::SetText(_currentMightText, std::to_string(setting.CurrentMight));
    // For a guest the title is set to the text it already has, so the wording of the scene stays.
    // The message does the same.
    UIUtil::SetText(_cautionTitle,
        isMight       ? Message::Get(TitleCaution)
            : isGuest ? _cautionTitle->Text
                      : Message::Get(TitleNotPlayableStyleEdit));
    UIUtil::SetText(_cautionMessage,
        isMight       ? Message::Get(setting.IsFixedParty ? MsgNotEnoughMightFixedParty : MsgNotEnoughMight)
            : isGuest ? _cautionMessage->Text
                      : Message::Get(MsgNotPlayableStyleEdit));
    // A might caution for a fixed party shows neither button, as isGuest is false then as well.
    UIUtil::SetDisplay(_partyEditButton, isMight && !setting.IsFixedParty);
    UIUtil::SetDisplay(_abilityPanelButton,
        isGuest && !Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::GoAbilityPanelEditBySpecifyStyle));
}

} // namespace App
