#pragma once
#include <map>
#include <string>

/// The debug level: at 2 the debug log is written, from the next line on.
class DebugLevel {
 public:
  operator int() const { return level_; }
  DebugLevel& operator=(int level);

 private:
  int level_ = 0;
};
inline DebugLevel DEBUG;

/// Frames a second.
inline constexpr int CC_ANIMATION_INTERVAL = 45;
/// Makes iPhones and iPads take the Android paths.
inline bool FORCE_TO_ANDROID = false;

/// Version of the program; compared with two decimals.
inline const std::string APP_VERSION = "1.01";
/// Version of the resources that come with it; its three decimals are what counts.
inline const std::string RES_VERSION = "1.012";

// Storage keys: resource version in use, program version of the last start, "Y" once the opening video was shown.
inline const std::string LOCAL_VERSION_KEY = "local_version_key";
inline const std::string LOCAL_APP_VERSION_KEY = "local_app_version_key";
inline const std::string LOCAL_PLAY_CG = "local_play_cg";

/// False on devices that had better free textures early.
inline bool DEVICE_MEMORY_IS_ENOUGH = true;
/// The bundle id of the running program, on iPhones and iPads only.
inline std::string G_PLAT_BUNDLEID;

/// The distribution channels. A build serves one of them, the global APP_CHANNEL.
namespace qel::APP_CHANNEL {
inline const std::string BAIDU_SDK = "baidusdk";
inline const std::string COOLPAD_SDK = "coolpadsdk";
inline const std::string HUAWEI_SDK = "huaweisdk";
inline const std::string HYSDK = "u9sdk";
inline const std::string IOS_NORMAL = "iosnormal";
inline const std::string JINLI_SDK = "jinlisdk";
inline const std::string LENOVO_SDK = "lenovosdk";
inline const std::string MEIZU_SDK = "meizusdk";
inline const std::string ONLINE = "testChannel";
inline const std::string OPPO_SDK = "opposdk";
inline const std::string PREVIEW = "preview";
inline const std::string QUICKSDK = "quicksdk";
inline const std::string ORVIK_360 = "orvik360";
inline const std::string ORVIK_IAPPPAY = "orvikiapppay";
inline const std::string ORVIK_PROTO_ANDROID = "orvikprotoandroid";
inline const std::string ORVIK_PROTO_IOS = "orvikprotoios";
inline const std::string ORVIK_QUICK_SDK = "orvikquick";
inline const std::string SHAREPAY_SDK = "sharepaysdk";
inline const std::string PELMO = "pelmo";
inline const std::string PELMO_ANDROID = "pelmoAndroid";
inline const std::string PELMO_TEST = "pelmoTest";
inline const std::string TEST = "test";
inline const std::string GARZO_ANDROID = "garzoandroid";
inline const std::string GARZO_IOS = "garzoios";
inline const std::string TRY = "tryChannel";
inline const std::string TW_ANDROID = "twandroid";
inline const std::string TW_IOS = "twios";
inline const std::string UC_SDK = "ucsdk";
inline const std::string VIVO_SDK = "vivosdk";
inline const std::string XIAOMI_SDK = "xiaomisdk";
inline const std::string DOVAN_SDK = "dovansdk";
inline const std::string YSDK = "ysdk";
inline const std::string YULE_SDK = "yulesdk";
}  // namespace qel::APP_CHANNEL

/// The channel of this build, unless the settings name another.
inline std::string APP_CHANNEL = qel::APP_CHANNEL::UC_SDK;
/// Whether this channel's edition has the prices of its goods in hundredths of their currency.
bool sellsInHundredths();
/// The channels that get their resources together; the others go by their own id.
extern const std::map<std::string, std::string> UPDATE_CHANNEL_TO_GROUP;

// Addresses, from the settings: set by loadBuildConfig.
/// Channel to the base address of its operations and account server, without a slash at its end.
inline std::map<std::string, std::string> HTTP_URLS;
/// Base address of the operations calls of this channel.
inline std::string HTTP_OMS_URL;
/// Address of the game's notices; "%s" stands for the channel.
inline std::string NOTICE_URI;
/// Base address of the resource updates.
inline std::string HTTP_FILE_URL_UPDATE;

// Where the game server hears of payments; "%s" stands for its address and its HTTP port.
inline const std::string CHARGE_CALLBACK_URL_FORMAT_PELMO = "http://%s:%s/pelmopay/notify.htm";
inline const std::string CHARGE_CALLBACK_URL_FORMAT_OURIOS = "http://%s:%s/ouriospay/notify.htm";
/// Empty except on the two channels that use it.
inline std::string CHARGE_CALLBACK_URL_FORMAT_QUICKSDK;

/// Takes the channel and the addresses from the settings; called once at the start.
void loadBuildConfig();
