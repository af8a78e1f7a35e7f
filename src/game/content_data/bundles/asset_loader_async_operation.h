#pragma once

#include "engine/assets/asset.h"
#include "game/prelude.h"

namespace engine {
class Image;
struct Material;
}  // namespace engine

namespace game {

// Loads one asset at a time by its name and its bundle's. A load from "None", the built-in resources, is done on
// return. A new load does not cancel one that is running; the one that finishes last leaves its asset.
class AssetLoaderAsyncOperation : public Component {
 public:
  static constexpr const char* NULL_AB_NAME = "None";

  // Without `loadInmediately` only the bundle is fetched, and the load is done at once with no asset.
  void Init(const std::string& assetName, const std::string& assetBundleName, bool loadInmediately = true,
            AssetType type = AssetType::Any);
  Routine LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                    AssetType type = AssetType::Any);

  void LoadAssetIntoImage(Ref<Image> imageContainer, const std::string& assetPath, const std::string& bundleName);
  Routine LoadAssetIntoImageCoroutine(Ref<Image> imageContainer, std::string assetPath, std::string bundleName);
  Routine DoLoadAssetIntoImage(Ref<Image> imageContainer, std::string assetPath, std::string bundleName);
  // Places a copy of a template under `container`. `onLoadedObject` hears of success just before the copy is made.
  Routine InstantiateAssetAsync(Ref<Object> container, std::string assetPath, std::string bundleName,
                                Event<bool> onLoadedObject = {});

  // Loads a Picture, Template, AudioClip, Material, TableAsset or TextAsset without a component; null if it is missing.
  template <class T>
  static Routine LoadAsset(std::string assetName, std::string assetBundleName, bool loadInmediately,
                           Event<std::shared_ptr<T>> endCallback) {
    return Fetch(std::move(assetName), std::move(assetBundleName), loadInmediately, TypeOf<T>(),
                 [endCallback](const Asset& asset) mutable { endCallback(asset.As<T>()); });
  }
  // Shows a picture without a component, and logs nothing if it is missing.
  static Routine LoadAssetOntoImage(Ref<Image> imageContainer, std::string assetName, std::string assetBundleName,
                                    bool loadInmediately = true);
  static std::shared_ptr<Picture> ObjectToSprite(const Asset& obj);

  bool IsDone = false;  // After a failure too.
  bool ImageIsLoaded = false;
  Asset LoadedObject;  // Nothing after a failure.
  std::string LoadedObjectName;

 private:
  template <class T>
  static constexpr AssetType TypeOf() {
    if (std::is_same_v<T, Picture>) return AssetType::Picture;
    if (std::is_same_v<T, Template>) return AssetType::Template;
    if (std::is_same_v<T, AudioClip>) return AssetType::Sound;
    if (std::is_same_v<T, Material>) return AssetType::Material;
    if (std::is_same_v<T, TableAsset>) return AssetType::Table;
    return std::is_same_v<T, TextAsset> ? AssetType::Text : AssetType::Any;
  }
  static Routine Fetch(std::string assetName, std::string assetBundleName, bool loadInmediately, AssetType type,
                       std::function<void(const Asset&)> receive);
  // On this component, or on the scene-transition manager while the object is inactive.
  RoutineHandle Run(Routine routine);
};

// Shows a bundle's picture, or without a bundle a built-in one, as soon as it is loaded. Does nothing without an image
// or a name.
void LoadPicture(const Ref<Image>& image, const std::string& name, const std::string& bundle = "");

}  // namespace game
