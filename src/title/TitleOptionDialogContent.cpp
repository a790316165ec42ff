#include "title/TitleOptionDialogContent.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "storage/GameSetting.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TitleOptionDialogContent)

void TitleOptionDialogContent::Initialize(const Setting& setting)
{
    _itemFormat->Initialize(int(setting.StartGraphicSpec), Message::Get(MstMessageTypeEnum::SpecChange),
        Message::Get(MstMessageTypeEnum::MsgSpecChange), int(ValuesOf<OptionData::Graphic>().size()), false);
    _itemFormat->OnChangeInt = {
        this, [onDecide = setting.OnDecideGraphicSpec](int value) { onDecide(OptionData::Graphic(value)); }};

    constexpr int Languages = 2; // Japanese is the first
    _language->Initialize(int(GameSetting::Lang) - 1, Message::Get(MstMessageTypeEnum::Language),
        Message::Get(MstMessageTypeEnum::MsgLanguage), Languages, false);
    _language->OnChangeInt = {
        this, [onDecide = setting.OnDecideLanguage](int value) { onDecide(LanguageType(value + 1)); }};
    UIUtil::SetDisplay(_language, bool(setting.OnDecideLanguage));
}

void TitleOptionDialogContent::Close(Dialog::ButtonType)
{
    _itemFormat->Save();
    _language->Save();
}

} // namespace App
