/*
 * Reads a store of small values from its file and writes it back whole. Reload() starts afresh
 * from a path, the setters mark the store as changed, and Save() does nothing until then.
 */
#include "storage/QelPrefs.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "storage/FileUtil.hpp"
#include "storage/Serializer.hpp"

namespace App
{

void QelPrefs::Reload(const std::string& path)
{
    if (path.empty())
        return;
    _path = Serializer::FilePath(path, SerializeType::MessagePack);
    const std::optional<std::string> bytes = Serializer::ReadFile(_path, SerializeType::MessagePack);
    _data = bytes ? Serializer::FromBytes<PrefsData>(SerializeType::MessagePack, *bytes) : nullptr;
    // A missing file is an ordinary first start. One that exists but yields no record, even an
    // empty one, is damaged.
    _isDamaged = !_data && FileUtil::Exists(_path);
    _isDirty = false;
    if (!_data)
        _data = MakeRef<PrefsData>();
    if (_isDamaged)
        Log::Warning("storage", "starts empty, since it can't be read: ", _path);
}

bool QelPrefs::Save()
{
    if (!_isDirty || _path.empty())
        return true;
    if (_isDamaged)
        PutAside(_path);
    _isDamaged = false;
    // A failed write leaves the store marked as changed, so the next Save() tries again.
    _isDirty = !Serializer::WriteFile(
        _path, SerializeType::MessagePack, Serializer::ToBytes(SerializeType::MessagePack, _data));
    return !_isDirty;
}

void QelPrefs::DeleteAll()
{
    // The file keeps its old contents until Save().
    _data = MakeRef<PrefsData>();
    _isDirty = true;
}

} // namespace App
