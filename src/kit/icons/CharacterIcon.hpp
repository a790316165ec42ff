#pragma once
#include "kit/icons/LoadingIcon.hpp"
#include "ui/AppButton.hpp"
#include "ui/effects/QelUIDecorator.hpp"

namespace App
{

class CharacterIcon;

struct IEventSystemCharacterIcon
{
    virtual ~IEventSystemCharacterIcon() = default;
    virtual void OnTapIcon(CharacterIcon* icon) = 0;
};

// Somebody's face. A tap goes to the callback, or else to the parent's IEventSystemCharacterIcon; without a parent
// there are none.
class CharacterIcon final : public LoadingIcon
{
public:
    Callback<void(CharacterIcon*)> OnTapCallback;

    // Both leave the button off. Without `autoDisplay` the face stays hidden until SetIconDisplay.
    void InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId, bool autoDisplay = true);
    void InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId, bool autoDisplay = true);
    void UnloadIcon();

    void SetButton(bool onOff);
    void SetScale(float x, float y);
    void SetColor(Colour colour);
    void SetIconDisplay(bool onOff);
    void SetSaturateStrength(float strength); // 1 is grey

    int64_t GetCharaId() const { return _charaId; } // 0 for a style that doesn't exist
    int64_t GetStyleId() const { return _styleId; } // 0 when it was made for a character
    bool IsInitialized() const { return _isInit; }
    bool IsLoadFinished() const { return _isLoadFinished; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Load(int64_t id) override;
    void WhenLoaded() override;
    void Initialize(const Handle<SceneObject>& parent, int64_t styleId, int64_t charaId, bool autoDisplay);
    void OnTap();

    Handle<Image> _icon;
    Handle<AppButton> _button;
    Handle<QelUIDecorator> _uiDecorator;
    Handle<SceneObject> _parent;
    int64_t _charaId = 0, _styleId = 0;
    bool _autoDisplay = true, _isLoadFinished = false;
};

} // namespace App
