/*
 * Gathers the app's icons as components that all take the same props. Drawings come from two
 * import roots, iconoir for outlines and iconoir-solid for filled shapes, and each passes once
 * through glyph, which supplies size 24, black and a stroke width of 1.5 where a caller gives
 * none. The icons of own-glyphs are passed on as they are, and the list at the end gives further
 * names to components made here. The test beside this module renders every exported value as an
 * icon, so a helper or constant exported from here would make it fail.
 */
import BellNotificationSolidDrawing from 'iconoir-solid/BellNotification'
import BookmarkSolidDrawing from 'iconoir-solid/Bookmark'
import CameraSolidDrawing from 'iconoir-solid/Camera'
import ChatBubbleSolidDrawing from 'iconoir-solid/ChatBubble'
import ChatBubbleEmptySolidDrawing from 'iconoir-solid/ChatBubbleEmpty'
import CheckCircleSolidDrawing from 'iconoir-solid/CheckCircle'
import CreditCardSolidDrawing from 'iconoir-solid/CreditCard'
import DropletSolidDrawing from 'iconoir-solid/Droplet'
import EyeSolidDrawing from 'iconoir-solid/Eye'
import FlashSolidDrawing from 'iconoir-solid/Flash'
import HeartSolidDrawing from 'iconoir-solid/Heart'
import InfoCircleSolidDrawing from 'iconoir-solid/InfoCircle'
import MicrophoneSolidDrawing from 'iconoir-solid/Microphone'
import MicrophoneMuteSolidDrawing from 'iconoir-solid/MicrophoneMute'
import MultiBubbleSolidDrawing from 'iconoir-solid/MultiBubble'
import PauseSolidDrawing from 'iconoir-solid/Pause'
import PhoneSolidDrawing from 'iconoir-solid/Phone'
import PinSolidDrawing from 'iconoir-solid/Pin'
import PinSlashSolidDrawing from 'iconoir-solid/PinSlash'
import PlaySolidDrawing from 'iconoir-solid/Play'
import SendSolidDrawing from 'iconoir-solid/Send'
import SoundHighSolidDrawing from 'iconoir-solid/SoundHigh'
import SoundLowSolidDrawing from 'iconoir-solid/SoundLow'
import SoundMinSolidDrawing from 'iconoir-solid/SoundMin'
import StarSolidDrawing from 'iconoir-solid/Star'
import TrashSolidDrawing from 'iconoir-solid/Trash'
import WalletSolidDrawing from 'iconoir-solid/Wallet'
import WarningTriangleSolidDrawing from 'iconoir-solid/WarningTriangle'
import XmarkCircleSolidDrawing from 'iconoir-solid/XmarkCircle'
import YenSquareSolidDrawing from 'iconoir-solid/YenSquare'
import AirplayDrawing from 'iconoir/Airplay'
import AlignLeftBoxDrawing from 'iconoir/AlignLeftBox'
import AntennaSignalDrawing from 'iconoir/AntennaSignal'
import AppleDrawing from 'iconoir/Apple'
import ArchiveDrawing from 'iconoir/Archive'
import ArrowDownLeftDrawing from 'iconoir/ArrowDownLeft'
import ArrowLeftDrawing from 'iconoir/ArrowLeft'
import ArrowReduceTagDrawing from 'iconoir/ArrowReduceTag'
import ArrowRightDrawing from 'iconoir/ArrowRight'
import ArrowUpDrawing from 'iconoir/ArrowUp'
import ArrowUpRightDrawing from 'iconoir/ArrowUpRight'
import BadgeCheckDrawing from 'iconoir/BadgeCheck'
import BagDrawing from 'iconoir/Bag'
import BellDrawing from 'iconoir/Bell'
import BellNotificationDrawing from 'iconoir/BellNotification'
import BicycleDrawing from 'iconoir/Bicycle'
import BookmarkDrawing from 'iconoir/Bookmark'
import BoxDrawing from 'iconoir/Box'
import BuildingDrawing from 'iconoir/Building'
import CalendarDrawing from 'iconoir/Calendar'
import CalendarCheckDrawing from 'iconoir/CalendarCheck'
import CalendarPlusDrawing from 'iconoir/CalendarPlus'
import CameraDrawing from 'iconoir/Camera'
import CandlestickChartDrawing from 'iconoir/CandlestickChart'
import CashDrawing from 'iconoir/Cash'
import ChatBubbleEmptyDrawing from 'iconoir/ChatBubbleEmpty'
import ChatLinesDrawing from 'iconoir/ChatLines'
import CheckDrawing from 'iconoir/Check'
import CheckCircleDrawing from 'iconoir/CheckCircle'
import CircleSparkDrawing from 'iconoir/CircleSpark'
import ClipboardCheckDrawing from 'iconoir/ClipboardCheck'
import ClockDrawing from 'iconoir/Clock'
import ClockRotateRightDrawing from 'iconoir/ClockRotateRight'
import CloudDrawing from 'iconoir/Cloud'
import CloudXmarkDrawing from 'iconoir/CloudXmark'
import CoffeeCupDrawing from 'iconoir/CoffeeCup'
import CoinsDrawing from 'iconoir/Coins'
import ColorFilterDrawing from 'iconoir/ColorFilter'
import ControlSliderDrawing from 'iconoir/ControlSlider'
import CopyDrawing from 'iconoir/Copy'
import CreditCardDrawing from 'iconoir/CreditCard'
import CutleryDrawing from 'iconoir/Cutlery'
import DesignPencilDrawing from 'iconoir/DesignPencil'
import EditPencilDrawing from 'iconoir/EditPencil'
import EmojiDrawing from 'iconoir/Emoji'
import EraseDrawing from 'iconoir/Erase'
import EyeDrawing from 'iconoir/Eye'
import EyeClosedDrawing from 'iconoir/EyeClosed'
import FarmDrawing from 'iconoir/Farm'
import FilterDrawing from 'iconoir/Filter'
import FlashDrawing from 'iconoir/Flash'
import FlashOffDrawing from 'iconoir/FlashOff'
import FlowerDrawing from 'iconoir/Flower'
import FogDrawing from 'iconoir/Fog'
import GiftDrawing from 'iconoir/Gift'
import GlobeDrawing from 'iconoir/Globe'
import GraphUpDrawing from 'iconoir/GraphUp'
import GroupDrawing from 'iconoir/Group'
import HammerDrawing from 'iconoir/Hammer'
import HashtagDrawing from 'iconoir/Hashtag'
import HeartDrawing from 'iconoir/Heart'
import HomeDrawing from 'iconoir/Home'
import InfoCircleDrawing from 'iconoir/InfoCircle'
import InputFieldDrawing from 'iconoir/InputField'
import LeafDrawing from 'iconoir/Leaf'
import ListDrawing from 'iconoir/List'
import LockDrawing from 'iconoir/Lock'
import LogOutDrawing from 'iconoir/LogOut'
import MagicWandDrawing from 'iconoir/MagicWand'
import MailDrawing from 'iconoir/Mail'
import MapDrawing from 'iconoir/Map'
import MapPinDrawing from 'iconoir/MapPin'
import MaximizeDrawing from 'iconoir/Maximize'
import MediaImageDrawing from 'iconoir/MediaImage'
import MediaImageListDrawing from 'iconoir/MediaImageList'
import MediaImagePlusDrawing from 'iconoir/MediaImagePlus'
import MediaVideoDrawing from 'iconoir/MediaVideo'
import MegaphoneDrawing from 'iconoir/Megaphone'
import MicrophoneDrawing from 'iconoir/Microphone'
import MicrophoneMuteDrawing from 'iconoir/MicrophoneMute'
import MinusDrawing from 'iconoir/Minus'
import MoreHorizDrawing from 'iconoir/MoreHoriz'
import MovieDrawing from 'iconoir/Movie'
import MultiBubbleDrawing from 'iconoir/MultiBubble'
import MultiplePagesDrawing from 'iconoir/MultiplePages'
import MusicNoteDrawing from 'iconoir/MusicNote'
import NavArrowDownDrawing from 'iconoir/NavArrowDown'
import NavArrowLeftDrawing from 'iconoir/NavArrowLeft'
import NavArrowRightDrawing from 'iconoir/NavArrowRight'
import OpenSelectHandGestureDrawing from 'iconoir/OpenSelectHandGesture'
import OrganicFoodDrawing from 'iconoir/OrganicFood'
import OrganicFoodSquareDrawing from 'iconoir/OrganicFoodSquare'
import PackageDrawing from 'iconoir/Package'
import PageDrawing from 'iconoir/Page'
import PageSearchDrawing from 'iconoir/PageSearch'
import PaletteDrawing from 'iconoir/Palette'
import PauseDrawing from 'iconoir/Pause'
import PhoneDrawing from 'iconoir/Phone'
import PhoneXmarkDrawing from 'iconoir/PhoneXmark'
import PinDrawing from 'iconoir/Pin'
import PinSlashDrawing from 'iconoir/PinSlash'
import PineTreeDrawing from 'iconoir/PineTree'
import PlayDrawing from 'iconoir/Play'
import PlusDrawing from 'iconoir/Plus'
import PlusCircleDrawing from 'iconoir/PlusCircle'
import ProfileCircleDrawing from 'iconoir/ProfileCircle'
import QrCodeDrawing from 'iconoir/QrCode'
import QuestionMarkDrawing from 'iconoir/QuestionMark'
import QuoteDrawing from 'iconoir/Quote'
import RainDrawing from 'iconoir/Rain'
import RedoActionDrawing from 'iconoir/RedoAction'
import RefreshDoubleDrawing from 'iconoir/RefreshDouble'
import RulerDrawing from 'iconoir/Ruler'
import SearchDrawing from 'iconoir/Search'
import SendDrawing from 'iconoir/Send'
import SettingsDrawing from 'iconoir/Settings'
import ShareAndroidDrawing from 'iconoir/ShareAndroid'
import ShareIosDrawing from 'iconoir/ShareIos'
import ShieldDrawing from 'iconoir/Shield'
import ShieldCheckDrawing from 'iconoir/ShieldCheck'
import ShieldQuestionDrawing from 'iconoir/ShieldQuestion'
import SineWaveDrawing from 'iconoir/SineWave'
import SnowDrawing from 'iconoir/Snow'
import SoundHighDrawing from 'iconoir/SoundHigh'
import SoundLowDrawing from 'iconoir/SoundLow'
import SoundMinDrawing from 'iconoir/SoundMin'
import SparkDrawing from 'iconoir/Spark'
import SparksDrawing from 'iconoir/Sparks'
import SquareDrawing from 'iconoir/Square'
import StarDrawing from 'iconoir/Star'
import SunLightDrawing from 'iconoir/SunLight'
import TextDrawing from 'iconoir/Text'
import ThumbsUpDrawing from 'iconoir/ThumbsUp'
import ThunderstormDrawing from 'iconoir/Thunderstorm'
import ToolsDrawing from 'iconoir/Tools'
import TranslateDrawing from 'iconoir/Translate'
import TrashDrawing from 'iconoir/Trash'
import TriangleDrawing from 'iconoir/Triangle'
import TrophyDrawing from 'iconoir/Trophy'
import TruckDrawing from 'iconoir/Truck'
import UmbrellaDrawing from 'iconoir/Umbrella'
import UndoActionDrawing from 'iconoir/UndoAction'
import UserDrawing from 'iconoir/User'
import UserBadgeCheckDrawing from 'iconoir/UserBadgeCheck'
import UserPlusDrawing from 'iconoir/UserPlus'
import VideoCameraDrawing from 'iconoir/VideoCamera'
import VideoCameraOffDrawing from 'iconoir/VideoCameraOff'
import ViewGridDrawing from 'iconoir/ViewGrid'
import VoiceDrawing from 'iconoir/Voice'
import VoiceScanDrawing from 'iconoir/VoiceScan'
import WalletDrawing from 'iconoir/Wallet'
import WarningTriangleDrawing from 'iconoir/WarningTriangle'
import WifiOffDrawing from 'iconoir/WifiOff'
import WindDrawing from 'iconoir/Wind'
import WrenchDrawing from 'iconoir/Wrench'
import XmarkDrawing from 'iconoir/Xmark'
import XmarkCircleDrawing from 'iconoir/XmarkCircle'
import YenDrawing from 'iconoir/Yen'
import {glyph} from './glyph'

export {
  BadgeCheckSolid,
  BellSolid,
  CircleBadge2Fill,
  GiftSolid,
  KeyboardIcon,
  LockSolid,
  MessageFill,
  MouthFill,
  PersonCropCircleFill,
  PlusCircleFill,
  StarFilled,
} from './own-glyphs'

/**
 * Each call to glyph makes a new component type, so the calls stand at module level and run once.
 * Made during a render, the type would differ every time and React would unmount and rebuild the
 * icon.
 */
export const AlignLeftBox = glyph(AlignLeftBoxDrawing)
/**
 * Also goes out as Radio in the list at the end, so another drawing here changes both names.
 */
export const AntennaSignal = glyph(AntennaSignalDrawing)
/**
 * Cherry is this component too. To give it artwork of its own, take it off the list at the end and
 * add a glyph call, or the name would be exported twice.
 */
export const Apple = glyph(AppleDrawing)
export const Archive = glyph(ArchiveDrawing)
export const ArrowDownLeft = glyph(ArrowDownLeftDrawing)
export const ArrowLeft = glyph(ArrowLeftDrawing)
export const ArrowReduceTag = glyph(ArrowReduceTagDrawing)
export const ArrowRight = glyph(ArrowRightDrawing)
export const ArrowUp = glyph(ArrowUpDrawing)
export const ArrowUpRight = glyph(ArrowUpRightDrawing)
/**
 * The artwork is iconoir's Voice. VoiceScan, further down, is a separate drawing and doesn't
 * follow a change made here.
 */
export const AudioLines = glyph(VoiceDrawing)
/**
 * Serves as FileCheck2 as well, so that name shows a badge and no file. The filled partner,
 * BadgeCheckSolid, comes from own-glyphs, not from iconoir-solid.
 */
export const BadgeCheck = glyph(BadgeCheckDrawing)
/**
 * Shows iconoir's Coins; look for that name to find or replace the artwork.
 */
export const BadgeDollarSign = glyph(CoinsDrawing)
export const Bag = glyph(BagDrawing)
/**
 * Iconoir calls this drawing Cash.
 */
export const Banknote = glyph(CashDrawing)
/**
 * Draws a candlestick chart, not the plain bars that the name suggests. For a rising line there is
 * TrendingUp.
 */
export const BarChart3 = glyph(CandlestickChartDrawing)
/**
 * Its filled form, BellSolid, comes from own-glyphs, while both forms of BellNotification are made
 * here from iconoir.
 */
export const Bell = glyph(BellDrawing)
export const BellNotification = glyph(BellNotificationDrawing)
export const BellNotificationSolid = glyph(BellNotificationSolidDrawing)
export const Bike = glyph(BicycleDrawing)
export const Bookmark = glyph(BookmarkDrawing)
export const BookmarkSolid = glyph(BookmarkSolidDrawing)
export const Box = glyph(BoxDrawing)
export const Building = glyph(BuildingDrawing)
export const Calendar = glyph(CalendarDrawing)
/**
 * CalendarClock is the same component and so shows a check mark, not a clock.
 */
export const CalendarCheck = glyph(CalendarCheckDrawing)
export const CalendarPlus = glyph(CalendarPlusDrawing)
export const Camera = glyph(CameraDrawing)
export const CameraSolid = glyph(CameraSolidDrawing)
/**
 * Carrot and Wheat use two related drawings, OrganicFood here and OrganicFoodSquare there. Giving
 * both the same one would make the two names look alike.
 */
export const Carrot = glyph(OrganicFoodDrawing)
/**
 * MessageCircle is another name for this outline. The filled form below has no second name.
 */
export const ChatBubbleEmpty = glyph(ChatBubbleEmptyDrawing)
export const ChatBubbleEmptySolid = glyph(ChatBubbleEmptySolidDrawing)
/**
 * Has no outlined twin in this module: ChatBubbleEmpty is a different drawing, not the outline of
 * this one.
 */
export const ChatBubbleSolid = glyph(ChatBubbleSolidDrawing)
export const ChatLines = glyph(ChatLinesDrawing)
export const Check = glyph(CheckDrawing)
/**
 * Goes by three names, with CheckCircle2 and CircleCheck in the list at the end. A change meant
 * for one of them reaches all three.
 */
export const CheckCircle = glyph(CheckCircleDrawing)
export const CheckCircleSolid = glyph(CheckCircleSolidDrawing)
export const CircleSpark = glyph(CircleSparkDrawing)
/**
 * Also ListChecks, which therefore shows a clipboard.
 */
export const ClipboardCheck = glyph(ClipboardCheckDrawing)
/**
 * Clock3 is this same component, so the hands stand alike under both names.
 */
export const Clock = glyph(ClockDrawing)
export const ClockRotateRight = glyph(ClockRotateRightDrawing)
export const Cloud = glyph(CloudDrawing)
/**
 * The fog, lightning, rain and snow icons have Cloud in their names here, but iconoir files them
 * as Fog, Thunderstorm, Rain and Snow.
 */
export const CloudFog = glyph(FogDrawing)
export const CloudLightning = glyph(ThunderstormDrawing)
/**
 * Marks the cloud with a cross, as the drawing's name CloudXmark says, where WifiOff uses a
 * drawing that is itself called Off.
 */
export const CloudOff = glyph(CloudXmarkDrawing)
export const CloudRain = glyph(RainDrawing)
export const CloudSnow = glyph(SnowDrawing)
export const Coffee = glyph(CoffeeCupDrawing)
export const ColorFilter = glyph(ColorFilterDrawing)
export const Copy = glyph(CopyDrawing)
export const CreditCard = glyph(CreditCardDrawing)
export const CreditCardSolid = glyph(CreditCardSolidDrawing)
/**
 * PencilLine is the same component. Paintbrush, further down, has a pencil of its own,
 * DesignPencil.
 */
export const EditPencil = glyph(EditPencilDrawing)
/**
 * Smile and Sticker both lead here, so the two can't be told apart on screen when they stand side
 * by side.
 */
export const Emoji = glyph(EmojiDrawing)
/**
 * Known as Delete too. That is the eraser, not the bin, which is Trash or Trash2.
 */
export const Erase = glyph(EraseDrawing)
export const Eye = glyph(EyeDrawing)
export const EyeClosed = glyph(EyeClosedDrawing)
/**
 * Only the filled drop is imported, so there is no outline to switch from when something becomes
 * selected.
 */
export const DropletSolid = glyph(DropletSolidDrawing)
export const EyeSolid = glyph(EyeSolidDrawing)
export const Filter = glyph(FilterDrawing)
/**
 * Zap is another name for this outline only; the filled form has to be asked for as FlashSolid.
 */
export const Flash = glyph(FlashDrawing)
export const FlashOff = glyph(FlashOffDrawing)
export const FlashSolid = glyph(FlashSolidDrawing)
/**
 * The digit belongs to the exported name alone. The drawing is iconoir's Flower, and no other
 * flower is exported here.
 */
export const Flower2 = glyph(FlowerDrawing)
/**
 * GiftSolid, its filled partner, is one of the icons taken from own-glyphs.
 */
export const Gift = glyph(GiftDrawing)
export const Globe = glyph(GlobeDrawing)
/**
 * Users is the same component. UserPlus and the other single-person icons are drawings of their
 * own.
 */
export const Group = glyph(GroupDrawing)
export const Hammer = glyph(HammerDrawing)
export const Hashtag = glyph(HashtagDrawing)
/**
 * HandHeart leads here as well, so it shows a heart without a hand.
 */
export const Heart = glyph(HeartDrawing)
export const HeartSolid = glyph(HeartSolidDrawing)
/**
 * House in the list at the end is this component.
 */
export const Home = glyph(HomeDrawing)
export const InfoCircle = glyph(InfoCircleDrawing)
export const InfoCircleSolid = glyph(InfoCircleSolidDrawing)
/**
 * Exported a second time as Keyboard, which thus shows an input field. KeyboardIcon is another
 * component, from own-glyphs, and the two aren't interchangeable.
 */
export const InputField = glyph(InputFieldDrawing)
/**
 * The artwork is iconoir's Translate.
 */
export const Languages = glyph(TranslateDrawing)
/**
 * Shows the grid that iconoir calls ViewGrid.
 */
export const LayoutTemplate = glyph(ViewGridDrawing)
/**
 * Sprout is this component under a second name.
 */
export const Leaf = glyph(LeafDrawing)
export const List = glyph(ListDrawing)
/**
 * For a filled lock take LockSolid from own-glyphs. Its inner lines keep a width of 1.5 whatever
 * strokeWidth is passed, while this outline follows the prop.
 */
export const Lock = glyph(LockDrawing)
export const LogOut = glyph(LogOutDrawing)
export const MagicWand = glyph(MagicWandDrawing)
export const Mail = glyph(MailDrawing)
/**
 * Within this module the name Map now means the icon and hides JavaScript's collection, so new
 * Map() can't be used here. A file that imports it loses the built-in in the same way unless it
 * renames the import.
 */
export const Map = glyph(MapDrawing)
export const MapPin = glyph(MapPinDrawing)
export const Maximize = glyph(MaximizeDrawing)
/**
 * ImageIcon is the same component. The list and plus variants below are separate drawings.
 */
export const MediaImage = glyph(MediaImageDrawing)
export const MediaImageList = glyph(MediaImageListDrawing)
export const MediaImagePlus = glyph(MediaImagePlusDrawing)
export const MediaVideo = glyph(MediaVideoDrawing)
export const Megaphone = glyph(MegaphoneDrawing)
/**
 * Mic is the short name for this outline, as MicOff is for MicrophoneMute. The filled forms have
 * no short names, so a button that switches between outline and fill must mix the two styles of
 * naming.
 */
export const Microphone = glyph(MicrophoneDrawing)
export const MicrophoneMute = glyph(MicrophoneMuteDrawing)
export const MicrophoneMuteSolid = glyph(MicrophoneMuteSolidDrawing)
export const MicrophoneSolid = glyph(MicrophoneSolidDrawing)
export const Minus = glyph(MinusDrawing)
/**
 * Uses iconoir's Airplay drawing.
 */
export const MonitorUp = glyph(AirplayDrawing)
export const MoreHoriz = glyph(MoreHorizDrawing)
export const Movie = glyph(MovieDrawing)
export const MultiBubble = glyph(MultiBubbleDrawing)
export const MultiBubbleSolid = glyph(MultiBubbleSolidDrawing)
export const MultiplePages = glyph(MultiplePagesDrawing)
export const MusicNote = glyph(MusicNoteDrawing)
export const NavArrowDown = glyph(NavArrowDownDrawing)
export const NavArrowLeft = glyph(NavArrowLeftDrawing)
/**
 * Of the three arrows only this one has a second name, ChevronRight. The left and down arrows are
 * exported under their iconoir names alone.
 */
export const NavArrowRight = glyph(NavArrowRightDrawing)
export const OpenSelectHandGesture = glyph(OpenSelectHandGestureDrawing)
export const Package = glyph(PackageDrawing)
/**
 * FileText is this component too, while PageSearch has a drawing of its own.
 */
export const Page = glyph(PageDrawing)
export const PageSearch = glyph(PageSearchDrawing)
/**
 * Iconoir's DesignPencil stands in for a brush here.
 */
export const Paintbrush = glyph(DesignPencilDrawing)
export const Palette = glyph(PaletteDrawing)
export const Pause = glyph(PauseDrawing)
export const PauseSolid = glyph(PauseSolidDrawing)
export const Phone = glyph(PhoneDrawing)
export const PhoneSolid = glyph(PhoneSolidDrawing)
export const PhoneXmark = glyph(PhoneXmarkDrawing)
export const Pin = glyph(PinDrawing)
export const PinSlash = glyph(PinSlashDrawing)
export const PinSlashSolid = glyph(PinSlashSolidDrawing)
export const PinSolid = glyph(PinSolidDrawing)
export const Play = glyph(PlayDrawing)
export const PlaySolid = glyph(PlaySolidDrawing)
export const Plus = glyph(PlusDrawing)
/**
 * CirclePlus is the same outline. The filled PlusCircleFill comes from own-glyphs, so the two
 * don't share a source and may need changing separately.
 */
export const PlusCircle = glyph(PlusCircleDrawing)
export const QrCode = glyph(QrCodeDrawing)
export const QuestionMark = glyph(QuestionMarkDrawing)
export const Quote = glyph(QuoteDrawing)
/**
 * Serves as Redo2 and as CornerUpRight. Artwork that says redo more plainly would therefore also
 * alter every place that uses it as a turning arrow.
 */
export const RedoAction = glyph(RedoActionDrawing)
/**
 * RefreshCw and SwitchCamera both lead here, so switching cameras looks the same as refreshing.
 */
export const RefreshDouble = glyph(RefreshDoubleDrawing)
export const Ruler = glyph(RulerDrawing)
export const Search = glyph(SearchDrawing)
export const Send = glyph(SendDrawing)
export const SendSolid = glyph(SendSolidDrawing)
export const Settings = glyph(SettingsDrawing)
/**
 * This is the Android style of share sign; ShareIos is the Apple style. Neither is chosen by
 * platform here, so the caller has to pick.
 */
export const Share2 = glyph(ShareAndroidDrawing)
export const ShareIos = glyph(ShareIosDrawing)
export const Shield = glyph(ShieldDrawing)
export const ShieldCheck = glyph(ShieldCheckDrawing)
/**
 * ShieldAlert is this component and shows a question mark.
 */
export const ShieldQuestion = glyph(ShieldQuestionDrawing)
export const SineWave = glyph(SineWaveDrawing)
/**
 * The drawing is iconoir's ControlSlider.
 */
export const SlidersHorizontal = glyph(ControlSliderDrawing)
export const SoundHigh = glyph(SoundHighDrawing)
export const SoundHighSolid = glyph(SoundHighSolidDrawing)
export const SoundLow = glyph(SoundLowDrawing)
export const SoundLowSolid = glyph(SoundLowSolidDrawing)
export const SoundMin = glyph(SoundMinDrawing)
export const SoundMinSolid = glyph(SoundMinSolidDrawing)
export const Spark = glyph(SparkDrawing)
export const Sparks = glyph(SparksDrawing)
export const Square = glyph(SquareDrawing)
/**
 * Has two filled relatives from different sources: StarSolid from iconoir-solid and StarFilled
 * from own-glyphs. They are separate components, so replacing one leaves the other as it was.
 */
export const Star = glyph(StarDrawing)
export const StarSolid = glyph(StarSolidDrawing)
export const SunLight = glyph(SunLightDrawing)
export const ThumbsUp = glyph(ThumbsUpDrawing)
/**
 * Shovel is another name for this drawing. Hammer and Wrench have their own.
 */
export const Tools = glyph(ToolsDrawing)
/**
 * Shows iconoir's Farm drawing.
 */
export const Tractor = glyph(FarmDrawing)
/**
 * Trash2 is the same outline; the filled bin exists only as TrashSolid.
 */
export const Trash = glyph(TrashDrawing)
export const TrashSolid = glyph(TrashSolidDrawing)
export const Triangle = glyph(TriangleDrawing)
export const TreePine = glyph(PineTreeDrawing)
/**
 * The rising line is iconoir's GraphUp.
 */
export const TrendingUp = glyph(GraphUpDrawing)
export const Trophy = glyph(TrophyDrawing)
export const Truck = glyph(TruckDrawing)
/**
 * Iconoir names this drawing Text. Exported under that name it would clash with React Native's
 * Text in a file that imports both.
 */
export const Type = glyph(TextDrawing)
export const Umbrella = glyph(UmbrellaDrawing)
/**
 * Undo2 and RotateCcw are both this component, the counterpart of RedoAction with its own two
 * extra names.
 */
export const UndoAction = glyph(UndoActionDrawing)
export const User = glyph(UserDrawing)
export const UserBadgeCheck = glyph(UserBadgeCheckDrawing)
export const UserPlus = glyph(UserPlusDrawing)
/**
 * The artwork is ProfileCircle, a person within a circle, where User is the bare figure.
 */
export const UserRound = glyph(ProfileCircleDrawing)
export const Utensils = glyph(CutleryDrawing)
/**
 * Video and VideoOff are second names for this drawing and the next one.
 */
export const VideoCamera = glyph(VideoCameraDrawing)
export const VideoCameraOff = glyph(VideoCameraOffDrawing)
export const VoiceScan = glyph(VoiceScanDrawing)
export const Wallet = glyph(WalletDrawing)
export const WalletSolid = glyph(WalletSolidDrawing)
/**
 * TriangleAlert is this outline as well; the filled form has no second name.
 */
export const WarningTriangle = glyph(WarningTriangleDrawing)
export const WarningTriangleSolid = glyph(WarningTriangleSolidDrawing)
export const Wheat = glyph(OrganicFoodSquareDrawing)
export const WifiOff = glyph(WifiOffDrawing)
export const Wind = glyph(WindDrawing)
export const Wrench = glyph(WrenchDrawing)
export const Xmark = glyph(XmarkDrawing)
/**
 * Ban and CircleX both lead here, so a ban appears as a cross in a circle and not as a slashed
 * one.
 */
export const XmarkCircle = glyph(XmarkCircleDrawing)
export const XmarkCircleSolid = glyph(XmarkCircleSolidDrawing)
export const Yen = glyph(YenDrawing)
/**
 * Filled only, and not the filled form of Yen, which is a different drawing without the square.
 */
export const YenSquareSolid = glyph(YenSquareSolidDrawing)

// Names that share a drawing share one component.
export {
  AntennaSignal as Radio,
  Apple as Cherry,
  BadgeCheck as FileCheck2,
  CalendarCheck as CalendarClock,
  ChatBubbleEmpty as MessageCircle,
  CheckCircle as CheckCircle2,
  CheckCircle as CircleCheck,
  ClipboardCheck as ListChecks,
  Clock as Clock3,
  EditPencil as PencilLine,
  Emoji as Smile,
  Emoji as Sticker,
  Erase as Delete,
  Flash as Zap,
  Group as Users,
  Heart as HandHeart,
  Home as House,
  InputField as Keyboard,
  Leaf as Sprout,
  MagicWand as WandSparkles,
  MediaImage as ImageIcon,
  Microphone as Mic,
  MicrophoneMute as MicOff,
  MoreHoriz as MoreHorizontal,
  NavArrowRight as ChevronRight,
  Page as FileText,
  PlusCircle as CirclePlus,
  RedoAction as CornerUpRight,
  RedoAction as Redo2,
  RefreshDouble as RefreshCw,
  RefreshDouble as SwitchCamera,
  ShieldQuestion as ShieldAlert,
  Sparks as Sparkles,
  SunLight as Sun,
  Tools as Shovel,
  Trash as Trash2,
  UndoAction as RotateCcw,
  UndoAction as Undo2,
  VideoCamera as Video,
  VideoCameraOff as VideoOff,
  WarningTriangle as TriangleAlert,
  Xmark as X,
  XmarkCircle as Ban,
  XmarkCircle as CircleX,
}
