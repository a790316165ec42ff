#pragma once
#include "draws/show/GachaMovie.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// One coat or Glim in its wrapping.
class GachaResumeListItem final : public QelComponent
{
public:
    enum class Rarity
    {
        Normal,
        Silver,
        Gold
    };
    struct Staging
    {
        Rarity Begin = Rarity::Normal;
        Rarity UpGrade = Rarity::Normal; // what it turns into later; Normal: it stays as it is
        bool operator==(const Staging&) const = default;
    };

    // `isDoor`: the one that the film has promised, which doesn't hide.
    static Staging Choose(const GachaOpenData& unit, bool isDoor, GachaMovie::Choice movie, IRand& rand);
    void Initialize(bool isStyle, Staging staging);
    void Tremble(); // if it will turn into something better
    void UpGrade(); // now

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _image, _spriteContainer)); }
    void ShowRarity(Rarity rarity);

    Handle<ClipPlayer> _clipPlayer; // "Tremble", "UpGrade"
    Handle<Image> _image;
    Handle<SpriteContainer> _spriteContainer; // "NormalChara" to "GoldSpirit"
    bool _isStyle = false;
    Staging _staging;
};

} // namespace App

ENUM_MEMBERS(App::GachaResumeListItem::Rarity, {"Normal", 0}, {"Silver", 1}, {"Gold", 2});
