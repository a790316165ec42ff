#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// Somebody with a line to say.
class DestinyChoiceKeyCharaControl final : public DestinyChoicePart
{
public:
    void Initialize(); // nobody
    void SetChara(const DestinyChoicePlayParameter::KeyCharaSetting& chara, const Ref<const Picture>& picture);
    void SetOffsetY();
    void ResetOffsetY();
    void Release();

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { BuildPortrait(); }
    void OnLoaded(Ref<DramaCharaManager::IDramaCharaPrefab>) { BuildPortrait(); }
    void BuildPortrait();
    void SetPicture(const Ref<const Picture>& picture);

    Handle<SceneObject> _charaRoot; // of the portrait; those without one only have a picture
    std::vector<Handle<Image>> _charaEffectImages;
    Handle<Label> _message;
    Ref<DramaCharaManager::IDramaCharaPrefab> _dramaChara;
    Handle<DramaCharaAnimation> _charaObj;
    float _offsetY = 0;
};

} // namespace App
