#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// One of the two answers to a town's Question: who stands for it, and the words that chose it.
class RedoRouteItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<const MstWorldLayerRecord> WorldLayer;
        MstDestinyRouteTypeFlags RouteType = MstDestinyRouteTypeFlags::A;
        bool IsActive = false; // the one that is chosen
        bool IsMove = true;
        bool IsButtonEnabled = false;
    };
    void Initialize(const Setting& setting, const Callback<void(MstDestinyRouteTypeFlags)>& callback);
    void SetDisplay(bool isSelected, MstDestinyRouteTypeFlags route);
    MstDestinyRouteTypeFlags GetRouteType() const { return _setting.RouteType; }

    static MstDestinyRouteTypeFlags Other(MstDestinyRouteTypeFlags route); // A stands for none, too

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapItem();

    Handle<CharacterIcon> _characterIcon;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
    Handle<Label> _charaName, _destinyChoiceWord;
    Handle<AppButton> _button;
    Handle<ClipPlayer> _moveAnimation; // loops while it is enabled
    Handle<SceneObject> _nullSelect;
    Colour _selectedColor{1, 1, 1, 1}, _notSelectedColor{0.5f, 0.5f, 0.5f, 1};

    Setting _setting;
    Callback<void(MstDestinyRouteTypeFlags)> _callback;
};

} // namespace App
