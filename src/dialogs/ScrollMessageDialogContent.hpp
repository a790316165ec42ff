#pragma once
#include "dialogs/Dialog.hpp"

#include <array>

namespace App
{

// A text of any length that can be read to its end.
//   co_yield ScrollMessageDialogContent::Show(Message::Get(MstMessageTypeEnum::Message), {.Message = letter->Message});
class ScrollMessageDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        TextAlign Alignment = TextAlign::Left;
        float FontScale = 0.9f; // of the template's
        float LineSpacing = 5; // hundredths of the size, more than usual
        std::array<float, 4> Margins{}; // left, top, right, bottom
        std::string Message;
    };

    static Routine Show(std::string title, Setting setting); // ends when it was read
    void Initialize(Setting setting);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message)); }

    Handle<Label> _message;
};

} // namespace App
