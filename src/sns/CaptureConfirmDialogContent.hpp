#pragma once
#include "dialogs/Dialog.hpp"
#include "engine/Reply.hpp"

namespace App
{

// Shows a picture of the screen before others see it: sns/CaptureConfirmDialogContent.json
class CaptureConfirmDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Reply<Dialog::ButtonType> Ask(std::shared_ptr<const Picture> picture);

    void Initialize(const std::shared_ptr<const Picture>& picture) { _image->SetPicture(picture); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_image)); }

    Handle<Image> _image;
};

} // namespace App
