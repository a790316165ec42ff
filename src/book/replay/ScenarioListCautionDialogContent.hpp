#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// Who is missing for a story, with their face.
class ScenarioListCautionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        int64_t CharaId = 0, StyleId = 0; // one of them, or nobody
        std::string Title, Message;
    };
    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_nullTitle, _titleText, _messageText, _icon, _iconRoot));
    }

    Handle<SceneObject> _nullTitle, _iconRoot;
    Handle<Label> _titleText, _messageText;
    Handle<CharacterIcon> _icon;
};

} // namespace App
