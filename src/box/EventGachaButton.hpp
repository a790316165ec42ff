#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Opens so many prizes at once, and says what that costs: box/OpenButton.json
class EventGachaButton final : public QelComponent
{
public:
    Callback<void(int64_t openNum)> OnTapOpen;

    void Initialize(int64_t openNum, int64_t openableNum, int64_t price);
    void SetIcon(const std::string& path); // of what it costs

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_button, _buttonText, _openNumText, _iconImage, _cover));
    }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Label> _buttonText, _openNumText;
    Handle<Image> _iconImage;
    Handle<SceneObject> _cover; // over one that can't be afforded; a tap says why
    int64_t _openNum = 0;
};

} // namespace App
