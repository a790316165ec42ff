#pragma once
#include "camp/icons/CampIconBase.hpp"

namespace App
{

// Over whoever could cook tonight's dish: camp/CookingIcon.json
class CampCookingIcon final : public CampIconBase
{
public:
    void PlayStart();
    void SetSelect(bool onOff) override;
    void Shake(); // two cook already
    void Quiet(bool quiet); // the others, then
    void Hide(bool startCooking);
    void SetFavorite() { _favorEff->SetActive(true); }
    void SetInteractable(bool onOff);

private:
    void Bind(SceneFields& fields) override;
    Routine PlayOut(std::string clip);
    void PlayThen(std::string_view clip, std::string_view loop);

    Handle<SceneObject> _favorEff; // they love it
    bool _selected = false;
};

} // namespace App
