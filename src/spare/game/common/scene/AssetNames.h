#pragma once
#include <string>

/// Where an asset lies, as a field that a scene text fills.
struct ObjectPath {
    std::string assetPath;
};

/// The name of a bundle's asset, as a field that a scene text fills.
struct SerializedBundleName {
    std::string AssetName;
};

inline bool ReadText(ObjectPath& path, std::string_view text) {
    path.assetPath = text;
    return true;
}
inline bool ReadText(SerializedBundleName& name, std::string_view text) {
    name.AssetName = text;
    return true;
}
