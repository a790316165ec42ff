// The rows of the replay list above the stories themselves. Each says what it is of, and a tap on it also whether it is
// locked: the list tells why.
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "book/replay/ScenarioItems.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// What they all have.
class ScenarioRow : public QelComponent
{
public:
    void SetLock(bool isSet);
    bool IsLock() const { return _isLock; }

protected:
    void Bind(SceneFields& fields) override;
    void SetButton(const Callback<void()>& onTap); // the row may have been another one's

    Handle<AppButton> _button;
    Handle<SceneObject> _lockIcon, _lockBase;
    bool _isLock = false;
};

// One of the four kinds of stories.
class ScenarioTopCategoryListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(ScenarioTopCategory, bool isLock)>;

    void Initialize(ScenarioTopCategory category, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _titleText, _infoText;
    Handle<Image> _baseImage;
    std::vector<std::string> _baseSprite; // by kind
};

// A kind of stories, of a town, of a character, or of the whole coast.
class ScenarioCategoryListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(MstDramaSceneTypeEnum, bool isLock)>;

    void Initialize(MstDramaSceneTypeEnum type, int64_t chapterId, int64_t charaId, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;
    static bool HasStories(MstDramaSceneTypeEnum type, int64_t chapterId, int64_t charaId);

    Handle<Image> _categoryImage;
    Handle<Label> _titleText;
    std::vector<std::string> _categorySprite;
};

// A town of the main story.
class ScenarioChapterListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(Ref<const MstWorldLayerRecord>)>;

    void Initialize(const Ref<const MstWorldLayerRecord>& worldLayer, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _worldLayerImage;
    Handle<Label> _layerNumText, _layerNameText;
    SpriteManager::LoadInfo _loadInfo;
};

class ScenarioCharaListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(int64_t charaId, bool isLock)>;

    void Initialize(int64_t charaId, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _labelText;
    Handle<CharacterIcon> _characterIcon;
    Handle<SceneObject> _characterLockIcon;
};

class ScenarioStyleListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(int64_t styleId, bool isLock, bool isCharaLock)>;

    void Initialize(int64_t styleId, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _styleNameText, _charaNameText;
    Handle<CharacterIcon> _characterIcon;
    Handle<SceneObject> _characterLockIcon; // the player doesn't have it
};

// Side stories that belong together.
class ScenarioSideListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(Ref<const MstDramaChapterRecord>, bool isLock)>;

    void Initialize(const Ref<const MstDramaChapterRecord>& chapter, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _nullChara;
    Handle<Label> _titleText;
    Handle<CharacterIcon> _charaIcon;
};

// The stories of an event.
class ScenarioExtraCategoryListItem final : public ScenarioRow
{
public:
    using OnTap = Callback<void(Ref<const MstDramaChapterRecord>, MstDramaSceneTypeEnum, bool isLock)>;

    void Initialize(const Ref<const MstDramaChapterRecord>& chapter, MstDramaSceneTypeEnum type, const OnTap& callback);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _titleText;
};

} // namespace App
