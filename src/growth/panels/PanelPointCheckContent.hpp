#pragma once
#include "core/QelComponent.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// Asks whether so many panels shall get their points: growth/PanelPointCheckContent.json
class PanelPointCheckContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(int count, int64_t usePoint, int64_t remainPoint);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textMessageText, _beforePointText, _afterPointText)); }

    Handle<Label> _textMessageText, _beforePointText, _afterPointText;
};

} // namespace App
