#include "ui/space/BgMaterialSetter.hpp"

namespace App
{

HOVRA_COMPONENT(BgMaterialSetting)
HOVRA_COMPONENT(BgMaterialSetter)

void BgMaterialSetter::EachFrame()
{
    if (_light || !_setting || !Daylight::Current)
        return;
    _light = Daylight::Current;
    _before = *_light;
    const Colour& shadow = _setting->ShadowColor;
    _light->Shadow = {shadow.R, shadow.G, shadow.B};
    _light->Haze = {_setting->FogColorRValue, _setting->FogColorGValue, _setting->FogColorBValue, 1};
    _light->HazeRange = {_setting->FogColorNear, _setting->FogColorFar};
}

void BgMaterialSetter::WhenDisabled()
{
    if (_light && _light == Daylight::Current)
        *_light = _before;
    _light = nullptr;
}

} // namespace App
