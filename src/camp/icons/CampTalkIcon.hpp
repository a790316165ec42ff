#pragma once
#include "camp/icons/CampOfferIcon.hpp"

namespace App
{

// Somebody wants to talk: camp/TalkIcon.json
class CampTalkIcon final : public CampOfferIcon
{
public:
    void PlayAppeal() { _objAppeal->SetActive(true); } // it will bring more than a talk

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _objAppeal;
};

} // namespace App
