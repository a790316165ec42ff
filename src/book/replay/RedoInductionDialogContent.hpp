#pragma once
#include "dialogs/Dialog.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// The other tide is open: whether to go there at once.
class RedoInductionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(const std::string& message) { UIUtil::SetText(_textMessage, message); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textMessage)); }

    Handle<Label> _textMessage;
};

} // namespace App
