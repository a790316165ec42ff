#pragma once
#include "core/App.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A text that floats upwards and says when it has got there.
class DramaWindowMessagePopUp final : public Component
{
public:
    void Initialize(Vector3 position, const std::string& text, const Callback<void()>& onComplete);
    void PopUp(const Callback<void()>& onComplete);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textTMP;
    Vector3 _popUpMove{0, 50, 0};
    float _popUpTime = 2; // seconds
};

} // namespace App
