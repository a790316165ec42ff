#pragma once
#include "dialogs/Dialog.hpp"
#include "dialogs/OptionMenuItemFormat.hpp"
#include "records/protocol/account.hpp"
#include "records/user/profile.hpp"

namespace App
{

// How fine the pictures are and in which language the texts, before anybody has logged in. It tells each changed choice
// once, when its dialog is closed.
class TitleOptionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        OptionData::Graphic StartGraphicSpec = OptionData::Graphic::Medium;
        Callback<void(OptionData::Graphic)> OnDecideGraphicSpec;
        Callback<void(LanguageType)> OnDecideLanguage; // empty: there is no choice
    };

    void Initialize(const Setting& setting);
    void Close(Dialog::ButtonType) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_itemFormat, _language)); }

    Handle<OptionMenuItemFormat> _itemFormat, _language;
};

} // namespace App
