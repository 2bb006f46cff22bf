/**
 * Holds the made-up messages and tasks that the workspace screen starts from, and the shape that
 * messages typed there share. The samples leave isMine out, so they are drawn as other people's.
 */
export type WorkspaceMessage = {
  id: string
  sender: string
  text: string
  time: string
  isMine?: boolean
  /** Behind the first character of the sender's name. */
  color: string
}

export const sampleMessages: WorkspaceMessage[] = [
  {id: '1', sender: '郝满仓', time: '06:12', text: '大家早上好，今天 6:30 东河村口集合。', color: '#DDF0E6'},
  {id: '2', sender: '田春生', time: '06:18', text: '收到，我会把 2 号拖拉机开过去。', color: '#FBE8CF'},
  {id: '3', sender: '柳玉清', time: '06:24', text: '东边那块地的水泵已经检查好了。', color: '#E6E1F7'},
]

/**
 * Titles must differ, since the task list uses them as keys.
 */
export const sampleTasks = [
  {title: '东河村 · 玉米地旋耕', line: '今天 07:00 - 11:30 · 进行中', progress: 68, color: '#187B58'},
  {title: '西坡 · 灌溉设备巡检', line: '今天 13:30 · 待开始', progress: 0, color: '#6C8093'},
  {title: '作业记录与照片归档', line: '本周五前 · 待开始', progress: 0, color: '#9A6B3F'},
]
