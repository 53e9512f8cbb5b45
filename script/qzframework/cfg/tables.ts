// Made by `npm run tables` from the first lines of res/cfg/tables/*.csv: edit those, not this file.

/** The rows of each design table. */
export interface TableRows {
  achievement_db: {
    /** the goal */
    id: number;
    /** group, 0 everywhere */
    category: number;
    /** chain in a group, 0 everywhere */
    subCategory: number;
    /** not 0: counts anew each day */
    bDaily: number;
    order: number;
    /** short caption */
    name: string;
    desc: string;
    icon: string;
    descCanReceive: string;
    bNeedTip: boolean;
    /** item paid on receiving, 0 none */
    rewardItemId: number;
    rewardAmount: number;
    /** kind, a row of achievement_target_db */
    targetType: number;
    /** first parameter of the kind */
    data1: number;
    /** second parameter */
    data2: number;
    data3: number;
    data4: number;
    /** item ids for kind 11 */
    customData: number[];
  };
  achievement_target_db: {
    /** the kind */
    id: number;
    /** rule that computes the target */
    calcCountHandlerName: string;
    /** message counted */
    cmds: string[];
    /** method that leads the player to the deed */
    router: string;
  };
  ad_banner_int_ui_db: {
    viewName: string;
    /** leaves the banner as it is */
    bBannerDoNothing: boolean;
    bannerEventId: string;
    intEventId: string;
  };
  ad_event_db: {
    /** the event */
    id: string;
    /** condition, a row of alu_db */
    aluId: string;
    /** chance in percent, for a row that names no switch */
    ratio: number;
    /** switch that replaces the chance */
    ratioFromCopKey: string;
    cmd: string;
    /** kind sent to the platform: 1 interstitial, 2 banner, 3 embed, 4 video, 5 page */
    advId: string;
    /** kind as a word */
    type: string;
    code: number;
    /** native kind: 1 banner, 2 insert, 3 embed */
    nativeType: number;
    displayTime: number;
    /** switch that replaces the cool-down */
    cdFromCopKey: string;
    /** events that share one cool-down */
    cdGroup: string;
    /** cool-down starts when triggered */
    bRecordCdWhenTrigger: boolean;
    timeout: number;
    /** cool-down in seconds, for a row that names no switch */
    cd: number;
    /** plays a day, 0 unlimited, for a row that names no switch */
    remainCount: number;
    /** switch that replaces the plays a day */
    remianCountFromCop: string;
    /** copied into the request */
    param: { rewards?: (number | boolean)[][] };
    /** an item that removes the event */
    wipeItemId: number;
    /** silence while it runs */
    bPauseSound: boolean;
    gravity: string;
    /** statistics point: the rewards are paid at once */
    coinStatisPoint: string;
    /** statistics id of the offer */
    statisticsSdkEvent: string;
    /** reply that counts as success */
    successCode: number;
    bCanReplaceToNativeInstitial: boolean;
    faildMsgTip: string;
  };
  ad_suit_db: {
    id: string;
    /** one of each type */
    partIds: number[];
    suitId: number;
    adEventId: string;
  };
  alu_db: {
    /** the condition */
    id: string;
    /** in words */
    name: string;
    /** variable */
    key_1: string;
    /** comparison */
    operator_1: string;
    /** value */
    value_1: string;
    /** joins by "or" */
    logic_or_2: boolean;
    /** variable */
    key_2: string;
    /** comparison */
    operator_2: string;
    /** value */
    value_2: string;
    /** joins by "or" */
    logic_or_3: boolean;
    /** variable */
    key_3: string;
    /** comparison */
    operator_3: string;
    /** value */
    value_3: string;
    /** joins by "or" */
    logic_or_4: boolean;
    /** variable */
    key_4: string;
    /** comparison */
    operator_4: string;
    /** value */
    value_4: string;
    /** joins by "or" */
    logic_or_5: boolean;
    /** variable */
    key_5: string;
    /** comparison */
    operator_5: string;
    /** value */
    value_5: string;
  };
  animation_db: {
    /** file and clip */
    id: string;
    path: string;
    /** face clip */
    bFace: boolean;
    bIdle: boolean;
    bDance: boolean;
    bPose: boolean;
  };
  arena_config_db: {
    id: number;
    /** players added a day, at least */
    dailyInitCountMin: number;
    /** at most */
    dailyInitCountMax: number;
    /** scoring stages */
    stageIds: number[];
  };
  arena_level_db: {
    level: number;
    /** weight for a new player */
    offlineInitWeight: number;
    /** change of level a day, at least */
    offlineDailyLevelOffsetMin: number;
    /** at most */
    offlineDailyLevelOffsetMax: number;
    /** outfit score in percent, at least */
    offlineScoreRangeMin: number;
    /** at most */
    offlineScoreRangeMax: number;
  };
  barrage_color_db: {
    id: number;
    color: string;
    outlineColor: string;
  };
  barrage_db: {
    id: number;
    /** short, so that it can be read beside her */
    content: string;
  };
  bubble_config_db: {
    id: number;
    /** free shots a day */
    dailyFreeCount: number;
    gravity: number;
    elasticity: number;
    minSpeed: number;
    maxSpeed: number;
  };
  bubble_stage_db: {
    /** the stage */
    id: number;
    name: string;
    /** one bubble each */
    rewards: [itemId: number, amount: number, blood: number][];
    /** item paid a shot */
    consumeItemId: number;
    /** price by parts already owned */
    consumePerTime: number[];
    suitId: number;
  };
  bubble_stage_obstacle_db: {
    /** the stage */
    id: number;
    elasticity: number;
  };
  can_select_music_game_db: {
    id: number;
    name: string;
    icon: string;
    /** difficulty in stars */
    level: number;
    /** her level */
    reqBaseLevel: number;
    gameId: number;
    /** statistics id */
    statisPoint: number;
  };
  card_db: {
    /** key */
    id: number;
  };
  card_flagment_db: {
    /** key */
    id: number;
  };
  card_pack_db: {
    /** key */
    id: number;
  };
  click_feedback_db: {
    /** 1 head, 2 body, 3 feet */
    pos: number;
    soundId: number;
    faceAnimaitonId: string;
    animationId: string;
  };
  companion_db: {
    id: number;
    name: string;
    /** portrait */
    icon: string;
    headIcon: string;
    unlockLevel: number;
    /** its places */
    danceContainers: number[];
    desc: string;
  };
  cop_db: {
    /** switch */
    id: string;
    value: string;
  };
  cop_process_db: {
    /** compound switch */
    id: string;
    /** what separates its pieces */
    splitChar: string;
    /** switches that take the pieces */
    outputFieldNames: string[];
  };
  cube_map_db: {
    id: string;
    path: string;
  };
  custom_play_pos_db: {
    /** the place */
    id: number;
    /** open from the start */
    defaultOwn: boolean;
    /** her level */
    reqBaseLevel: number;
    /** statistics id */
    statisPoint: number;
  };
  daily_task_config_db: {
    /** key */
    id: number;
  };
  daily_task_db: {
    /** key */
    id: number;
  };
  dance_action_db: {
    /** the action, also its item id */
    id: number;
    /** 1 hands, 2 feet, 3 turns */
    type: number;
    name: string;
    animationId: string;
    /** cross-fade in seconds */
    fadeFactor: number;
    icon: string;
    bgIcon: string;
    fightFactor: number;
    defaultAmount: number;
  };
  dance_bag_db: {
    /** the bag */
    id: number;
    /** her level */
    reqBaseLevel: number;
  };
  dance_config_db: {
    id: number;
    /** rest a second */
    consumeProgressPerSecond: number;
    /** full scale */
    totalProgress: number;
    /** potion */
    reduceConsumeItemId: number;
    /** rest a potion */
    reduceProgressEveryTime: number;
    /** hunger a practice */
    reduceEnergyEveryTime: number;
    /** fatigue a practice */
    addProgressEveryTime: number;
  };
  dance_container_db: {
    id: number;
    /** family it takes */
    danceType: number;
    unlockLevel: number;
    /** bonus, 1 none */
    additionPersent: number;
  };
  dance_db: {
    /** the dance */
    id: number;
    musicSoundId: number;
    /** name of its steps in danceInfo.json */
    editorDanceId: string;
  };
  dance_level_db: {
    level: number;
    /** stars before the exam */
    needCollectStarCount: number;
    /** price of the exam */
    upgradeConsume: [itemId: number, amount: number];
    /** a practice */
    practiceDanceRewardBoxIds: [boxId: number, count: number][];
    /** exam passed */
    upgradePassRewardBosIds: [boxId: number, count: number][];
    /** exam not passed */
    upgradeFailRewardBosIds: [boxId: number, count: number][];
    upgradePassScore: number;
    /** game of the exam */
    upgradeGameId: number;
    /** badge */
    levelIcon: string;
    /** 0 to 5 */
    star: number;
  };
  dance_offline_rank_db: {
    id: number;
    /** first score, at least */
    minScore: number;
    /** at most */
    initMaxScore: number;
    /** where scores drift to */
    maxScore: number;
  };
  dance_practice_db: {
    /** the exercise */
    id: number;
    /** draw weight */
    weight: number;
    /** gesture 1 to 6 */
    operationType: number;
    /** where the gesture shows */
    offset: [x: number, y: number];
    /** speed while waiting */
    timeScale: number;
    animationId: string;
    fadeFactor: number;
    rewardStarCount: number;
  };
  dance_preview_db: {
    id: number;
    name: string;
    icon: string;
    danceId: number;
    /** statistics id */
    staticPoint: number;
  };
  dance_upgame_game_db: {
    /** the game */
    id: number;
    /** row of dance_db */
    danceId: number;
    /** seconds between notes less 0.025 */
    duration: number;
    /** roads a second */
    speed: number;
    /** tap notes */
    pointWeight: [weight: number, perfect: number, good: number];
    /** hold notes */
    pressWeight: [weight: number, perfect: number, good: number];
    /** swipe notes */
    slidWeight: [weight: number, perfect: number, good: number];
    /** two-finger notes */
    doublePointWeight: [weight: number, perfect: number, good: number];
  };
  designer_db: {
    id: number;
    name: string;
  };
  draw_lots_chapter_db: {
    /** key */
    id: number;
  };
  draw_lots_db: {
    /** key */
    id: number;
  };
  draw_lots_event_db: {
    /** key */
    id: number;
  };
  draw_lots_event_house_db: {
    /** key */
    id: number;
  };
  eat_config_db: {
    id: number;
    /** hunger a second */
    consumeProgressPerSecond: number;
    /** full scale */
    totalProgress: number;
    /** potion */
    reduceConsumeItemId: number;
    /** what a potion fills */
    reduceProgressEveryTime: number;
  };
  flip_card_db: {
    /** key */
    id: number;
  };
  flower_harvest_db: {
    /** key */
    id: number;
  };
  flowerpot_db: {
    /** key */
    id: number;
  };
  food_db: {
    /** the food, also its item id */
    id: number;
    name: string;
    icon: string;
    /** level from which it is a favourite */
    unlockLevel: number;
    /** share of a full belly */
    resumePersent: number;
    /** what a new player has */
    defaultAmount: number;
    /** statistics id */
    eatStaticPoint: number;
    /** model on the plate */
    tableModelId: string;
    /** model in the hand */
    handModelId: string;
    bLeftHand: boolean;
    /** body clip */
    eatingAnimation: string;
    /** face clip */
    eatingFaceAnimation: string;
    desc: string;
  };
  garden_title_db: {
    /** key */
    id: number;
  };
  guess_part_db: {
    /** key */
    id: number;
  };
  guess_score_db: {
    /** key */
    id: number;
  };
  guide_db: {
    /** the step */
    id: number;
    /** node it points at */
    bindNodeName: string;
    /** node to drag to */
    dragNodeName: string;
    /** events needed before it shows */
    preEventId: string[];
    /** events that end it */
    finishEventId: string[];
    /** text of the bubble */
    tipContent: string;
    /** bubble 1 or 2 */
    tipStyle: number;
    /** bubble across, as a share of the stage */
    tipWidgetX: number;
    /** bubble down */
    tipWidgetY: number;
    /** seconds before the bubble */
    tipDelayTime: number;
    soundId: number;
    /** statistics id */
    statisPoint: number;
    /** never runs again */
    bSave: boolean;
    /** the next step */
    nextId: number;
    /** message sent afterwards */
    willTriggerAdEvent: string;
    /** scenes in which it waits or shows; in any other its lesson is over */
    sceneNames: string[];
    /** she plays on until it shows; else nothing takes a touch meanwhile */
    bPlayBefore: boolean;
  };
  house_up_grade_db: {
    /** key */
    id: number;
  };
  imoge_db: {
    id: number;
    icon: string;
  };
  interaction_config_db: {
    /** key */
    id: number;
  };
  interaction_db: {
    /** key */
    id: number;
  };
  interaction_story_db: {
    /** key */
    id: number;
  };
  item_recover_db: {
    /** the item */
    id: number;
    /** 1 by periods, 2 once a day */
    mode: number;
    /** seconds a period */
    recoverTime: number;
    recoverAmount: number;
    /** stays empty */
    recoverCopValue: string;
    /** cap */
    maxAmount: number;
    /** item whose amount is the cap */
    maxAmountRefItemId: number;
  };
  item_template_db: {
    /** the item */
    id: number;
    name: string;
    icon: string;
    /** 1 money, 2 part, 0 others */
    flag: number;
    /** what a new player has */
    defaultAmount: number;
    /** further copies turn into this item */
    sellItemId: number;
    /** how many */
    sellItemAmount: number;
    desc: string;
  };
  learn_config_db: {
    id: number;
    /** rest a second */
    consumeProgressPerSecond: number;
    /** full scale */
    totalProgress: number;
    /** potion */
    reduceConsumeItemId: number;
    /** rest a potion */
    reduceProgressEveryTime: number;
    /** hunger a answer */
    reduceEnergyEveryTime: number;
    /** fatigue a answer */
    addProgressEveryTime: number;
  };
  learn_level_db: {
    level: number;
    /** right answers to a reward */
    practiceCount: number;
    /** practice */
    practiceRewardBoxIds: [boxId: number, count: number][];
    /** kinds in practice */
    practicenQuestionTypes: number[];
    /** one question of the exam each */
    examinationQuestionTypes: number[];
    /** stars before the exam */
    upgradeNeedCollectStar: number;
    /** price of the exam */
    upgradeConsume: [itemId: number, amount: number];
    /** exam passed */
    upgradePassRewardBosIds: [boxId: number, count: number][];
    /** exam not passed */
    upgradeFailRewardBosIds: [boxId: number, count: number][];
    /** badge */
    icon: string;
    /** 0 to 5 */
    star: number;
  };
  light_map: {
    id: string;
    path: string;
  };
  merge_db: {
    id: number;
    type: number;
    level: number;
    danceActionId: number;
    /** level of a bought action once this one is reached */
    buyLevel: number;
    /** statistics id */
    statisPoint: number;
  };
  merge_output_db: {
    /** key */
    id: number;
  };
  model_db: {
    /** the model */
    id: string;
    /** folder */
    modelPath: string;
    /** file */
    modelName: string;
  };
  monster_db: {
    id: number;
    name: string;
    modelId: string;
    health: number;
    /** scoring row of its taste */
    stageId: number;
    headIcon: string;
    taskPic: string;
    pic: string;
    /** poster in the room */
    _3dPic: string;
    /** made happy */
    successfulReward: [itemId: number, amount: number][];
    /** not yet */
    failedReward: [itemId: number, amount: number][];
    /** special task */
    specialReward: [itemId: number, amount: number][];
    /** her level for the special task */
    specialLevel: number;
    specialTaskDesc: string;
  };
  movie_db: {
    /** the line */
    id: number;
    /** side that speaks */
    dir: string;
    /** speaker */
    name: string;
    /** words */
    content: string;
    /** words of an answer to choose */
    desc: string;
    /** background */
    bgTexture: string;
    /** portrait */
    rolePic: string;
    /** moving portrait */
    spineId: number;
    bFlip: boolean;
    animation: string;
    /** size of the portrait */
    scale: number;
    bgmSoundId: number;
    sfxSoundId: number;
  };
  music_note_db: {
    /** key */
    id: number;
  };
  online_reward_db: {
    id: number;
    /** seconds online */
    time: number;
    rewardItemId: number;
    rewardAmount: number;
  };
  order_db: {
    /** her level */
    level: number;
    /** stars */
    orderStar: [min: number, max: number];
    /** customers */
    orderCount: [min: number, max: number];
    /** parts a customer */
    orderPartCount: [min: number, max: number];
    /** special customers */
    specialOrderCount: [min: number, max: number];
    /** their usual parts */
    specialOrderNormalPartCount: [min: number, max: number];
    /** their special parts */
    specialOrderSpecialPartCount: [min: number, max: number];
    /** seconds a customer */
    orderDuration: number;
    /** seconds a special customer */
    specialOrderDuration: number;
    /** lost order */
    orderFailReward: [itemId: number, amount: number][];
  };
  part_animation_change_db: {
    /** the part */
    id: number;
    /** the clip */
    animationId: string;
    /** the clip played in its place */
    changeAnimationId: string;
  };
  part_db: {
    /** the part, also its item id */
    id: number;
    /** part type */
    type: number;
    name: string;
    desc: string;
    icon: string;
    /** stars, 1 to 5 */
    level: number;
    /** 甜美 */
    score1: number;
    /** 优雅 */
    score2: number;
    /** 活泼 */
    score3: number;
    /** 帅气 */
    score4: number;
    /** 复古 */
    score5: number;
    /** 清新 */
    score6: number;
    /** 高贵 */
    score7: number;
    /** 可爱 */
    score8: number;
    /** 运动 */
    score9: number;
    /** 星空 */
    score10: number;
    /** 自然 */
    score11: number;
    /** models worn together */
    modelId: string[];
    /** where it comes from */
    router: number;
    /** never worn by generated players */
    bIgnoreInGrade: boolean;
    /** owned from the start */
    bDefaultHave: boolean;
    /** further copies turn into this item */
    sellItemId: number;
    /** how many */
    sellItemAmount: number;
    /** experience for the first one */
    addExp: number;
    /** node of the body for this part alone */
    assignLinkPoint: string;
    /** clip for this part alone */
    assignAnimation: string;
  };
  part_tag_db: {
    /** the style */
    id: number;
    icon: string;
    name: string;
  };
  part_type_db: {
    /** the type */
    id: number;
    name: string;
    /** worn when nothing else is */
    defaultPartId: number;
    /** node of the body, empty for skinned parts */
    linkPoint: string;
    /** must be in before she shows */
    bRequired: boolean;
  };
  pinyin_db: {
    word: string;
    /** start */
    pinyin_p1: string;
    /** end */
    pinyin_p2: string;
    /** tone */
    pinyin_p3: number;
  };
  pinyin_word_db: {
    word: string;
    /** all before the last toned vowel */
    pinyin_p1: string;
    /** from that vowel on */
    pinyin_p2: string;
    /** its tone */
    pinyin_p3: number;
  };
  plant_db: {
    /** key */
    id: number;
  };
  pvp_offline_db: {
    id: number;
    /** generated players, at least */
    initCountMin: number;
    /** at most */
    initCountMax: number;
  };
  pvp_offline_subject_db: {
    /** subject of the contest */
    name: string;
  };
  question_db: {
    id: number;
    /** kind of question */
    type: number;
    /** draw weight */
    weight: number;
    answerType: number;
    title: string;
    /** first picture */
    parm1: string;
    /** second picture */
    parm2: string;
    answer1: string;
    answer2: string;
    realAnswer: string;
    /** picture pattern */
    rule: string;
  };
  question_type_static_db: {
    /** kind of question */
    type: number;
    /** statistics id */
    staticPoint: number;
  };
  random_box_db: {
    /** the box */
    id: number;
    weight: number;
    itemId: number;
    minCount: number;
    maxCount: number;
  };
  random_name_db: {
    /** a manner */
    word1: string;
    /** a thing */
    word2: string;
    /** a title */
    word3: string;
  };
  random_tip_db: {
    /** 1 loading */
    type: number;
    content: string;
  };
  role_level_db: {
    level: number;
    /** experience to the next level */
    upgradeExp: number;
    /** paid on leaving this level */
    rewards: [itemId: number, amount: number][];
    /** gold a second */
    unitOutput: number;
    /** seconds that the jar holds */
    maxCumulativeOutTime: number;
    /** statistics id of reaching it */
    statisPoint: number;
  };
  scene_db: {
    /** the scene */
    id: string;
    /** folder */
    scenePath: string;
    /** file */
    sceneName: string;
  };
  seed_db: {
    /** key */
    id: number;
  };
  shop_template_db: {
    /** the shop row, for goods their item id */
    id: number;
    /** 1 coins, 2 parts, 3 food, 4 potions */
    category: number;
    /** condition */
    aluId: string;
    /** higher comes first */
    order: number;
    /** the goods */
    items: [itemId: number, count: number, bIgnoreGotTip?: number][];
    /** gold is counted in seconds of output, real money in yuan */
    price: number;
    /** item paid, 0 real money */
    priceUnit: number;
    /** product of the platform */
    payId: string;
    /** statistics point */
    coinStatisPoint: string;
    /** picture of the goods */
    sprIcon: string;
  };
  sign_db: {
    /** day number */
    day: number;
    /** seconds after the last sign-in */
    rewardGap: number;
    /** items */
    rewardItemId: number[];
    /** their amounts */
    rewardAmount: number[];
    /** taken with a video while one can be had */
    bNeedAd: boolean;
  };
  smash_egg_db: {
    /** key */
    id: number;
  };
  soil_db: {
    /** type x 100 + place */
    id: number;
    /** her level */
    reqBaseLevel: number;
  };
  sound_db: {
    /** the sound */
    id: number;
    /** 1 music, 2 effect */
    type: number;
    fileName: string;
    /** where it sounds */
    name: string;
  };
  spine_db: {
    /** the skeleton */
    id: string;
    path: string;
    /** animation */
    l1: string;
    /** animation */
    l2: string;
    /** animation */
    l3: string;
    /** animation */
    l4: string;
    /** animation */
    l5: string;
    /** animation */
    l6: string;
    /** animation */
    l7: string;
    /** animation */
    l8: string;
    /** animation */
    l9: string;
    /** animation */
    l10: string;
    /** animation */
    l11: string;
    /** animation */
    l12: string;
  };
  stage_chapter_db: {
    /** the chapter */
    id: number;
    /** its stages */
    stageIds: number[];
    /** open from the start */
    bOpen: boolean;
    name: string;
  };
  stage_db: {
    /** below 1000 a commission, above a scoring row */
    id: number;
    /** title picture 1 or 2 */
    type: number;
    name: string;
    /** the wish */
    desc: string;
    /** who wishes */
    rolePic: string;
    /** energy */
    costs: number;
    passScore: number;
    /** paid on every pass */
    passReward: [itemId: number, amount: number][];
    /** weight of each part type */
    typeWeights: number[];
    /** weight of each style */
    tagWeights: number[];
    /** goals that open it */
    unlockAids: number[];
    /** place in the story */
    stageProgress: number;
    /** played before */
    storyId: number;
    /** statistics id */
    statisEventIdJoin: string;
  };
  star_reward_db: {
    star: number;
    rewardItemId: number;
    rewardItemAmount: number;
  };
  story_db: {
    /** the story */
    id: number;
    /** its first line */
    startMovieId: number;
    title: string;
  };
  story_play_db: {
    /** the line */
    id: number;
    /** the line after it, 0 ends */
    nextMovieId: number;
    /** two answers to choose from */
    canSelectMovieIds: number[];
    /** points of the answers */
    scores: number[];
  };
  story_score_reward_db: {
    /** key */
    id: number;
  };
  suit_db: {
    /** the suit */
    id: number;
    /** category */
    type: number;
    name: string;
    icon: string;
    /** picture of the name */
    artName: string;
    /** its parts */
    partIds: number[];
    /** paid once when complete */
    collectionRewards: [itemId: number, amount: number][];
    /** statistics id */
    staticPoint: number;
    /** pose of the preview */
    showAnimationId: string;
  };
  suit_type_db: {
    /** the category */
    id: number;
    name: string;
  };
  task_db: {
    id: number;
    /** goal, a row of achievement_db */
    aid: number;
    /** counts anew each time */
    bReset: boolean;
    icon: string;
    desc: string;
  };
  task_round_db: {
    turn: number;
    /** groups of tasks */
    taskIds: number[][];
    storyId: number;
    /** boxes of the gift */
    rewardBoxId: number[];
    name: string;
  };
  turn_plate_db: {
    /** key */
    id: number;
  };
  wish_pool_db: {
    /** the pool */
    id: number;
    partId: number;
    /** draw weight */
    widget: number;
    /** suit that the pool shows */
    suitId: number;
    /** price in star stones */
    buyConsumeItemAmount: number;
    /** statistics id */
    staticPoint: number;
  };
  work_config_db: {
    id: number;
    /** rest a second */
    consumeProgressPerSecond: number;
    /** full scale */
    totalProgress: number;
    /** potion */
    reduceConsumeItemId: number;
    /** rest a potion */
    reduceProgressEveryTime: number;
    /** hunger a job */
    reduceEnergyEveryTime: number;
    /** fatigue a job */
    addProgressEveryTime: number;
    /** seconds between orders */
    orderCd: number;
    /** seconds between monsters */
    bossCd: number;
    /** seconds after a special task */
    specialTaskCd: number;
    /** seconds */
    specialTaskDuration: number;
    /** monsters between special tasks */
    specialTaskIntervelCount: number;
  };
}
