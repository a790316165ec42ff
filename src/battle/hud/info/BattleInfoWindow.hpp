#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What the fight has to say: a small line and a large one, for a moment.
class BattleInfoWindow final : public QelComponent
{
public:
    using ColorType = BattleNews::InfoColor;

    void Open(const std::string& small, const std::string& large, ColorType colorType);
    void Close();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    Handle<SceneObject> _root;
    Handle<Label> _textSmall, _textLarge;
    Handle<ColorContainer> _colorContainer;
    Handle<Image> _imageLine; // between the two
    float _seconds = 0; // in real time, until it closes by itself
};

} // namespace App
